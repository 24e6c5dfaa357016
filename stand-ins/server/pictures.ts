import type { IncomingMessage, ServerResponse } from 'node:http'
import type { StoredPicture } from '../../contract'
import { nextId } from './company'

/** The store that keeps pictures beside the server: the page sends them here itself, with a token of the server. */

const files = new Map<string, { type: string; body: Buffer }>()
const tokens = new Set<string>()

export function pictureToken() {
  const token = `picture-${nextId()}`
  tokens.add(token)
  return token
}

export const deletePicture = (key: string) => files.delete(key)

/** A tile with a leaf that lies in the store from the beginning, as records name it; each has a shade of its own. */
export function picture(key: string): StoredPicture {
  const hue = [...key].reduce((sum, letter) => sum + letter.charCodeAt(0) * 7, 0) % 120
  const leaf = 'M7 17C5 9 10 5 18 5c1 8-3 13-11 12zM5 20L14 10'
  const tile = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="hsl(${hue + 30} 30% 86%)" d="M0 0h24v24H0z"/><path fill="hsl(${hue + 30} 32% 46%)" stroke="#fff" stroke-width=".6" d="${leaf}"/></svg>`
  files.set(key, { type: 'image/svg+xml', body: Buffer.from(tile) })
  return { name: `${key}.svg`, url: `/pictures/${key}`, uid: key, status: 'success', response: { key } }
}

const formOf = (request: IncomingMessage, body?: Buffer) =>
  new Response(new Uint8Array(body ?? []), {
    headers: { 'Content-Type': request.headers['content-type'] ?? '' }
  }).formData()

/** Takes a picture for the shop's page in the online store, and tells where it is shown. No login is asked for. */
export async function takeUpload(request: IncomingMessage, response: ServerResponse, body?: Buffer) {
  const send = (status: number, answer: unknown) =>
    response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer))
  const file = (await formOf(request, body)).get('file')
  if (!(file instanceof Blob) || !/^image\/(jpeg|png|gif)$/.test(file.type) || file.size > 2_097_152)
    return send(400, { error: 'no picture' })
  const key = `upload-${nextId()}`
  files.set(key, { type: file.type, body: Buffer.from(await file.arrayBuffer()) })
  return send(200, { url: `http://${request.headers.host}/pictures/${key}` })
}

/** Takes a picture, or shows one that it has. */
export async function pictureStore(key: string, request: IncomingMessage, response: ServerResponse, body?: Buffer) {
  const send = (status: number, answer: unknown, type = 'application/json') =>
    response.writeHead(status, { 'Content-Type': type }).end(type.includes('json') ? JSON.stringify(answer) : answer)
  if (request.method !== 'POST') {
    const file = files.get(key)
    return file ? send(200, file.body, file.type) : send(404, { error: 'no such file' })
  }
  const form = await formOf(request, body)
  const [token, name, file] = ['token', 'key', 'file'].map(field => form.get(field))
  if (!tokens.has(String(token))) return send(401, { error: 'bad token' })
  if (!name || !(file instanceof Blob) || !file.type.startsWith('image/')) return send(400, { error: 'no picture' })
  files.set(String(name), { type: file.type, body: Buffer.from(await file.arrayBuffer()) })
  return send(200, { key: name, hash: String(nextId()) })
}
