/*
 * Finds the system name of the printer that a text means. The comparisons go from exact to loose,
 * and each one looks through the whole list before the next begins; within one, the first printer
 * wins.
 */
import type { PrinterInfo } from 'electron'

type Names = Pick<PrinterInfo, 'name' | 'displayName'>

export function matchPrinter(printers: Names[], wanted: string) {
  if (!wanted) return ''
  const lower = wanted.toLowerCase()
  // The loosest one also works the other way round: 'office (copy 1)' contains 'office'.
  const passes: ((printer: Names) => boolean)[] = [
    ({ name, displayName }) => name === wanted || displayName === wanted,
    ({ name, displayName }) => name.toLowerCase() === lower || displayName.toLowerCase() === lower,
    ({ name, displayName }) =>
      name.toLowerCase().includes(lower) ||
      displayName.toLowerCase().includes(lower) ||
      lower.includes(name.toLowerCase())
  ]
  for (const pass of passes) {
    const found = printers.find(pass)
    if (found) return found.name
  }
  return wanted
}
