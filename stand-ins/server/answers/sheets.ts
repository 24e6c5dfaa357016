import { read, utils } from '@e965/xlsx'
import { dayText } from '../clock'
import { formIn } from './uploads'

/** The rows of the first sheet in an uploaded spreadsheet, by the titles of its columns; nothing when there is no file. */
export async function sheetIn(form: FormData): Promise<Record<string, unknown>[] | undefined> {
  const file = (await formIn(form)).get('file')
  if (!(file instanceof Blob) || !file.size) return undefined
  const { SheetNames, Sheets } = read(await file.arrayBuffer(), { cellDates: true })
  const rows = utils.sheet_to_json<Record<string, unknown>>(Sheets[SheetNames[0]!]!, { defval: '' })
  // a day that was typed as one
  const plain = (cell: unknown) => (cell instanceof Date ? dayText(cell) : cell)
  return rows.map(row => Object.fromEntries(Object.entries(row).map(([title, cell]) => [title, plain(cell)])))
}
