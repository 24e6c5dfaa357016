import { read, utils } from '@e965/xlsx'
import { dayText } from '../clock'

/** The rows of the first sheet in an uploaded spreadsheet, by the titles of its columns; nothing when there is no file. */
export async function sheetIn(form: FormData): Promise<Record<string, unknown>[] | undefined> {
  // uploads reach their answer as they came, and begin with their boundary
  const body = form as unknown as Buffer
  const boundary = body.subarray(2, body.indexOf('\r\n')).toString()
  const sent = new Response(new Uint8Array(body), {
    headers: { 'Content-Type': `multipart/form-data; boundary=${boundary}` }
  })
  const file = (await sent.formData()).get('file')
  if (!(file instanceof Blob) || !file.size) return undefined
  const { SheetNames, Sheets } = read(await file.arrayBuffer(), { cellDates: true })
  const rows = utils.sheet_to_json<Record<string, unknown>>(Sheets[SheetNames[0]!]!, { defval: '' })
  // a day that was typed as one
  const plain = (cell: unknown) => (cell instanceof Date ? dayText(cell) : cell)
  return rows.map(row => Object.fromEntries(Object.entries(row).map(([title, cell]) => [title, plain(cell)])))
}
