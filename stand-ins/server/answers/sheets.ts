import { read, utils } from '@e965/xlsx'
import type { Imported } from '../../../contract'
import { dayText } from '../clock'
import { refuse } from '../visit'
import { formIn } from './uploads'

/** A row of a spreadsheet, whose cells are told by the titles of their columns. */
export interface SheetRow {
  /** As the spreadsheet counts them. */
  line: number
  text: (title: string) => string
  /** 0 where nothing stands, NaN for what is no plain figure. */
  figure: (title: string) => number
}

function book(file: ArrayBuffer) {
  try {
    return read(file, { cellDates: true })
  } catch {
    return refuse('文件打不开，请用下载的模板填写')
  }
}

/** The rows of the first sheet in an uploaded spreadsheet; nothing when there is no file. */
export async function sheetIn(form: FormData): Promise<SheetRow[] | undefined> {
  const file = (await formIn(form)).get('file')
  if (!(file instanceof Blob) || !file.size) return undefined
  const { SheetNames, Sheets } = book(await file.arrayBuffer())
  const rows = utils.sheet_to_json<Record<string, unknown> & { __rowNum__: number }>(Sheets[SheetNames[0]!]!)
  // rows that were emptied again
  const filled = rows.filter(row => Object.values(row).some(cell => String(cell).trim()))
  return filled.map(row => {
    function text(title: string) {
      const cell = row[title] ?? ''
      // a day that was typed as one
      return cell instanceof Date ? dayText(cell) : String(cell).trim()
    }
    const figure = (title: string) => (/^(\d+(\.\d+)?)?$/.test(text(title)) ? Number(text(title)) : NaN)
    return { line: row.__rowNum__ + 1, text, figure }
  })
}

const MOST = 20

/** Refuses a sheet as a whole, with a line for each mistake; gives nothing where there is none. */
export function refusedSheet(
  rows: readonly SheetRow[],
  what: string,
  /** The columns of figures. */
  figures: readonly string[],
  faultOf: (row: SheetRow, index: number) => string | undefined
): Imported | undefined {
  if (!rows.length) return { code: '0', message: `表格里没有${what}` }
  const faults = rows.flatMap((row, index) => {
    const wrong = figures.find(title => isNaN(row.figure(title)))
    const fault = wrong ? `${wrong}“${row.text(wrong)}”不是数字` : faultOf(row, index)
    return fault ? [`第${row.line}行：${fault}`] : []
  })
  if (!faults.length) return undefined
  const more = faults.length > MOST ? [`另外还有${faults.length - MOST}行不正确`] : []
  return { code: '0', message: [`没有导入任何${what}`, ...faults.slice(0, MOST), ...more].join('\n') }
}
