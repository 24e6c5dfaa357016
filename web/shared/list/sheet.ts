import { say } from '../../core/say'

/** A row of a spreadsheet, by the titles of its columns. */
type SheetRow = Record<string, string | number | boolean | null>

const notSaved = () => say.error('文件没有保存，请检查网络后重试')

/** In digits; a Chinese character is as wide as two. */
const lengthOf = (value: unknown) => String(value ?? '').replace(/[^\0-\xff]/g, '  ').length

/** Saves rows as an Excel file of this name. The columns stand in the order in which their titles first occur. */
export async function saveSheet(name: string, rows: readonly SheetRow[]) {
  const writer = await import('@e965/xlsx').catch(notSaved)
  if (!writer) return
  const { utils, writeFile } = writer
  const sheet = utils.json_to_sheet([...rows])
  const widths: Record<string, number> = {}
  for (const row of rows)
    for (const [title, value] of Object.entries(row))
      widths[title] = Math.max(widths[title] ?? lengthOf(title), lengthOf(value))
  sheet['!cols'] = Object.values(widths).map(width => ({ wch: width + 2 }))
  writeFile(utils.book_new(sheet, 'Sheet1'), `${name}.xlsx`, { compression: true })
}

function download(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}

/** Saves what the page has made itself. */
export function saveBlob(blob: Blob, name: string) {
  const copy = URL.createObjectURL(blob)
  download(copy, name)
  // the browser reads it a moment later
  setTimeout(() => URL.revokeObjectURL(copy), 60_000)
}

/** Saves one of the page's own files under a name for people. The installed page reads it out of its package. */
export async function saveFile(address: string, name: string) {
  try {
    const response = await fetch(new URL(address, document.baseURI))
    if (!response.ok) throw new TypeError(`HTTP ${response.status}`)
    saveBlob(await response.blob(), name)
  } catch {
    notSaved()
  }
}
