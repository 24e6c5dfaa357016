import { renameSync, rmSync, writeFileSync } from 'node:fs'

/** Writes a file as a whole: where the disk is full or the power goes in the middle, the old one is still there. */
export function replaceFile(file: string, text: string) {
  const fresh = `${file}.new`
  try {
    writeFileSync(fresh, text, { flush: true })
    renameSync(fresh, file)
  } catch (problem) {
    rmSync(fresh, { force: true })
    throw problem
  }
}
