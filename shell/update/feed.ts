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

const SILENCE = 20_000

/** One GET; its answer is a success, or this fails. `silence`: how long the other end may send nothing, in ms. */
async function request(address: string, silence: number, redirects = 5): Promise<IncomingMessage> {
  const answer = await new Promise<IncomingMessage>((resolve, reject) => {
    const get = address.startsWith('http://') ? getPlain : getSecure
    const asked = get(address, { timeout: silence }, resolve)
    asked.on('error', reject)
    asked.on('timeout', () => asked.destroy(new Error('the feed fell silent')))
  })
  const { statusCode = 0, headers } = answer
  if (statusCode === 200) return answer
  answer.resume()
  if (statusCode < 300 || statusCode > 399 || !headers.location) throw new Error(`HTTP ${statusCode}`)
  if (!redirects) throw new Error('too many redirects')
  return request(new URL(headers.location, address).href, silence, redirects - 1)
}

/** The first word of the version text. */
export async function readVersion(address: string, silence = SILENCE) {
  const answer = await text(await request(address, silence))
  return answer.trim().split(/\s/)[0]
}

/** Reports whole percents, if the size is known. */
export async function download(address: string, file: string, report: (percent: number) => void, silence = SILENCE) {
  await rm(file, { force: true })
  const answer = await request(address, silence)
  const size = Number(answer.headers['content-length'])
  let received = 0
  answer.on('data', (piece: Buffer) => {
    received += piece.length
    if (size) report(Math.floor((received * 100) / size))
  })
  await pipeline(answer, createWriteStream(file, { mode: 0o755 }))
}
