import { createWriteStream } from 'node:fs'
import { rm } from 'node:fs/promises'
import { get as getPlain, type IncomingMessage } from 'node:http'
import { get as getSecure } from 'node:https'
import { text } from 'node:stream/consumers'
import { pipeline } from 'node:stream/promises'

/** Where a platform's versions and installers lie below the feed's root. */
export function feed(platform: string, arch: string) {
  if (platform === 'win32') return { folder: 'exe', installer: arch === 'ia32' ? 'qilan-ia32.exe' : 'qilan-x64.exe' }
  if (platform === 'darwin') return { folder: 'dmg', installer: arch === 'arm64' ? 'qilan-arm64.dmg' : 'qilan-x64.dmg' }
}

/** The shop waits behind both. In ms: for the next piece of an installer, and for a version text in all. */
const PATIENCE = 20_000
const VERSION_PATIENCE = 3_000

/** In bytes a second. Slower still, an installer of 100 MB would keep the desk closed for more than a quarter of an hour. */
const LEAST_SPEED = 100_000

/** One GET; its answer is a success, or this fails, as it does when the other end sends nothing for so long. */
async function request(
  address: string,
  patience: number,
  signal: AbortSignal,
  redirects = 5
): Promise<IncomingMessage> {
  const answer = await new Promise<IncomingMessage>((resolve, reject) => {
    const get = address.startsWith('http://') ? getPlain : getSecure
    const asked = get(address, { timeout: patience, signal }, resolve)
    asked.on('error', reject)
    asked.on('timeout', () => asked.destroy(new Error('the feed fell silent')))
  })
  const { statusCode = 0, headers } = answer
  if (statusCode === 200) return answer
  answer.resume()
  if (statusCode < 300 || statusCode > 399 || !headers.location) throw new Error(`HTTP ${statusCode}`)
  if (!redirects) throw new Error('too many redirects')
  const next = new URL(headers.location, address)
  // on a plain line, anybody in between may answer
  if (next.protocol === 'http:' && !address.startsWith('http://')) throw new Error('a redirect to a plain line')
  return request(next.href, patience, signal, redirects - 1)
}

/** The first word of the version text. */
export async function readVersion(address: string, patience = VERSION_PATIENCE) {
  const answer = await text(await request(address, patience, AbortSignal.timeout(patience)))
  return answer.trim().split(/\s/)[0]
}

/** Reports whole percents, if the size is known. */
export async function download(address: string, file: string, report: (percent: number) => void, patience = PATIENCE) {
  await rm(file, { force: true })
  let received = 0
  let before = 0
  const slow = new AbortController()
  // silence alone would let a feed that sends a byte now and then hold the desk up for ever
  const watch = setInterval(() => {
    if (received - before < (LEAST_SPEED * patience) / 1000) slow.abort()
    before = received
  }, patience)
  try {
    const answer = await request(address, patience, slow.signal)
    const size = Number(answer.headers['content-length'])
    answer.on('data', (piece: Buffer) => {
      received += piece.length
      if (size) report(Math.floor((received * 100) / size))
    })
    await pipeline(answer, createWriteStream(file, { mode: 0o755 }))
  } catch (problem) {
    // it may be what fills the disk, and no receipt is printed from a full one
    await rm(file, { force: true })
    throw problem
  } finally {
    clearInterval(watch)
  }
}
