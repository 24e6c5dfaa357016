import type { IncomingMessage, ServerResponse } from 'node:http'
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

/** Takes a picture, or shows one that it has. */
export async function pictureStore(key: string, request: IncomingMessage, response: ServerResponse, body?: Buffer) {
  const send = (status: number, answer: unknown, type = 'application/json') =>
    response.writeHead(status, { 'Content-Type': type }).end(type.includes('json') ? JSON.stringify(answer) : answer)
  if (request.method !== 'POST') {
    const file = files.get(key)
    return file ? send(200, file.body, file.type) : send(404, { error: 'no such file' })
  }
  const form = await new Response(new Uint8Array(body ?? []), {
    headers: { 'Content-Type': request.headers['content-type'] ?? '' }
  }).formData()
  const [token, name, file] = ['token', 'key', 'file'].map(field => form.get(field))
  if (!tokens.has(String(token))) return send(401, { error: 'bad token' })
  if (!name || !(file instanceof Blob) || !file.type.startsWith('image/')) return send(400, { error: 'no picture' })
  files.set(String(name), { type: file.type, body: Buffer.from(await file.arrayBuffer()) })
  return send(200, { key: name, hash: String(nextId()) })
}
