/*
 * Runs the feed's functions against a real HTTP server on this computer, which a test starts with
 * its own answers. Requests meant for node:https go to the same server in plain HTTP, so redirects
 * between safe and plain lines can be tried without a certificate. The downloads share one
 * temporary folder that the failure cases expect to find empty, so the test that leaves a file in
 * it comes last.
 */
import { createServer, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { download, feed, readVersion } from './feed'

// the safe line ends at the same server
vi.mock('node:https', async () => {
  const { get } = await vi.importActual<typeof import('node:http')>('node:http')
  // Only the request is changed: the code under test still holds the https: address and judges
  // redirects by it.
  return { get: (address: string, ...asked: [object]) => get(address.replace('https:', 'http:'), ...asked) }
})

let server: Server
let folder: string

beforeAll(async () => (folder = await mkdtemp(join(tmpdir(), 'feed-'))))
afterAll(() => rm(folder, { recursive: true }))
// No server exists yet while the table of platforms is tested.
afterEach(() => server?.close())

async function serve(answer: RequestListener) {
  // Port 0 lets the system choose a free one. The path has a folder in it, so that "../b/now.txt"
  // leads to /b/now.txt.
  server = createServer(answer)
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}/a/version.txt`
}

test.each([
  ['win32', 'ia32', 'exe/qilan-ia32.exe'],
  ['win32', 'arm64', 'exe/qilan-x64.exe'],
  ['darwin', 'arm64', 'dmg/qilan-arm64.dmg'],
  ['darwin', 'x64', 'dmg/qilan-x64.dmg'],
  ['linux', 'x64', undefined]
])('%s on %s takes %s', (platform, arch, path) => {
  const source = feed(platform, arch)
  expect(source && `${source.folder}/${source.installer}`).toBe(path)
})

/** Never silent for long, and never done. */
const trickle: RequestListener = (_ask, answer) => {
  // A byte every 20 ms keeps the silence limit of 100 ms from being reached. What ends it is the
  // total time in readVersion and the least speed in download: 100 ms ask for 10,000 bytes, and
  // about five arrive.
  const drip = setInterval(() => answer.write('5'), 20)
  answer.on('close', () => clearInterval(drip))
}

test('only the first word is the version, behind a relative redirect too', async () => {
  const address = await serve(({ url }, answer) =>
    url === '/a/version.txt'
      ? answer.writeHead(302, { Location: '../b/now.txt' }).end('moved')
      : answer.end(url === '/b/now.txt' ? ' 5.0.5\nfixes 12 things' : '')
  )
  expect(await readVersion(address)).toBe('5.0.5')
})

test.each<[string, RequestListener]>([
  ['a missing file', (_ask, answer) => answer.writeHead(404).end('5.0.5')],
  ['a redirect to itself', ({ url }, answer) => answer.writeHead(301, { Location: url }).end()],
  ['a redirect to nowhere', (_ask, answer) => answer.writeHead(302).end()],
  ['silence', () => {}],
  ['silence in the middle', (_ask, answer) => void answer.writeHead(200, { 'Content-Length': 9 }).write('5.0')],
  ['a byte now and then', trickle],
  ['a broken connection', (_ask, answer) => void answer.write('5.0', () => answer.destroy())]
])('%s is a failure, and leaves no file', async (_case, listener) => {
  const address = await serve(listener)
  // A patience of 100 ms takes the place of the usual seconds, for the cases that end only by
  // waiting.
  await expect(readVersion(address, 100)).rejects.toThrow()
  await expect(download(address, join(folder, 'part'), () => {}, 100)).rejects.toThrow()
  expect(await readdir(folder)).toEqual([])
  // Closing the server doesn't cut a connection whose request is still unanswered.
  server.closeAllConnections()
})

test('a redirect from a safe line to a plain one is refused', async () => {
  const address = await serve(({ url, headers }, answer) =>
    url === '/a/version.txt' ? answer.writeHead(302, { Location: `http://${headers.host}/now` }).end() : answer.end('6')
  )
  expect(await readVersion(address)).toBe('6')
  const safe = address.replace('http:', 'https:')
  await expect(readVersion(safe)).rejects.toThrow('plain')
  await expect(download(safe, join(folder, 'part'), () => {})).rejects.toThrow('plain')
  expect(await readVersion(safe.replace('/a/version.txt', '/now'))).toBe('6')
})

test('a download reports whole percents and takes the place of an earlier file', async () => {
  const file = join(folder, 'installer')
  const address = await serve(({ url }, answer) => {
    // Seven bytes in two pieces: after three of them 300 / 7 is rounded down to 42. The pause
    // before the second keeps them from arriving as one, which would report 100 alone.
    const pieces = url === '/a/version.txt' ? ['abc', 'defg'] : ['x']
    answer.writeHead(200, { 'Content-Length': pieces.join('').length })
    answer.write(pieces[0], () => setTimeout(() => answer.end(pieces[1]), 20))
  })
  const percents: number[] = []
  await download(address, file, percent => percents.push(percent))
  expect(percents).toEqual([42, 100])
  // The address now ends in /a/short.txt and gives one byte; nothing of the earlier seven may
  // remain.
  await download(address.replace('version', 'short'), file, () => {})
  expect(await readFile(file, 'utf8')).toBe('x')
})
