/*
 * Runs replaceFile in a real temporary folder, once to success and once into a failing rename.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { replaceFile } from './replaceFile'

test('what could not be written leaves nothing behind, and the old file as it was', () => {
  const folder = mkdtempSync(join(tmpdir(), 'replace-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const file = join(folder, 'remember.json')
  writeFileSync(file, 'old')
  replaceFile(file, 'new')
  expect(readFileSync(file, 'utf8')).toBe('new')
  // A file can't be renamed onto a folder, so the new text is written first and the rename throws;
  // "taken.new" must be gone afterwards.
  const taken = join(folder, 'taken')
  mkdirSync(join(taken, 'full'), { recursive: true })
  expect(() => replaceFile(taken, 'new')).toThrow()
  expect(readdirSync(folder).sort()).toEqual(['remember.json', 'taken'])
})
