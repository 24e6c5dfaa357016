/*
 * Checks that an address leads to a file within the folder, or to none.
 */
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'

vi.mock('electron', () => ({}))
const { fileIn } = await import('./ownPage')
const folder = join(import.meta.dirname, '栖岚/web')

// Parsing the URL already drops a plain '/../', so that row stays inside. '%2F' survives the
// parsing and becomes a slash only when decoded, so the path can then lead out.
test.each([
  ['/index.html?a=1#/index3', 'index.html'],
  ['/media/%E9%A2%84%E8%AE%A2%E6%88%90%E5%8A%9F.mp3', 'media/预订成功.mp3'],
  ['/..hidden', '..hidden'],
  ['/../../etc/hosts', 'etc/hosts'],
  ['/..%2Fshell.cjs', undefined],
  ['/a%2F..%2F..%2Fweb2/x', undefined]
])('%s is the file %s', (path, file) =>
  expect(fileIn(folder, `qilan://cashier.localhost${path}`)).toBe(file && join(folder, file))
)
