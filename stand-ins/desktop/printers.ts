/*
 * Prints a page as a PDF on 80 by 297 mm paper into the "printed" folder, in place of a real
 * printer, and tells the file's path.
 */
import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { WebContentsPrintOptions } from 'electron'
import type { Page } from 'playwright-core'
import { options, tell } from './options'

/** The first one is the system's default. The demo shop knows them by these display names. */
export const printers = [
  { name: 'Receipt_80', displayName: '前台小票', description: '80 mm', options: {} },
  { name: 'Kitchen_80', displayName: '后厨小票机', description: '80 mm', options: {} }
]

/**
 * Margins come in CSS pixels, 96 to the inch, while the browser wants inches: 24 becomes 0.25, and
 * a missing margin 0.
 */
const inches = (pixels = 0) => pixels / 96
/**
 * Keeps file names apart when two jobs fall into the same millisecond.
 */
let jobs = 0

export async function printToPdf(page: Page, { deviceName, margins, printBackground }: WebContentsPrintOptions) {
  // A missing or empty name takes the first printer; an unknown one throws before anything is
  // written.
  const printer = deviceName ? printers.find(({ name }) => name === deviceName) : printers[0]
  if (!printer) throw new Error('Invalid deviceName provided')
  const session = await page.context().newCDPSession(page)
  const { data } = await session.send('Page.printToPDF', {
    printBackground,
    paperWidth: 80 / 25.4,
    paperHeight: 297 / 25.4,
    marginTop: inches(margins?.top),
    marginBottom: inches(margins?.bottom),
    marginLeft: inches(margins?.left),
    marginRight: inches(margins?.right)
  })
  const folder = join(options.folder, 'printed')
  const file = join(folder, `${Date.now()}-${++jobs}-${printer.name}.pdf`)
  await mkdir(folder, { recursive: true })
  await writeFile(file, data, 'base64')
  tell('printed', file)
}
