import { settings } from '../../../settings'
import { RequestFailure, staticServer } from '../../core/requests'
import { newName } from '../../core/text'

/** The store that keeps pictures beside the server. The page sends them there itself, with a token of the server. */

const ofDemoShop = `${staticServer}pictures`
const shown = new URL(settings.pictureAddress || ofDemoShop)

/** The host of stored pictures; the demo shop's has a path behind it. */
export const pictureHost = `${shown.host}${shown.pathname}`.replace(/\/$/, '')

/** Where a stored file is found, as records carry it. */
export const storedAddress = (key: string) => `http://${pictureHost}/${key}`

/** The same by the scheme that the store is shown under; addresses elsewhere stay as they are. */
export function shownAddress(address: string, { protocol } = shown, host = pictureHost) {
  const stored = `http://${host}`
  return address.toLowerCase().startsWith(stored.toLowerCase())
    ? `${protocol}//${address.slice('http://'.length)}`
    : address
}

/** Large pictures take their time on a slow line. */
const PATIENCE = 120_000

/** Stores a picture under a name of its own and gives what the store answered; fails like a request. */
export async function storePicture(file: File, token: string): Promise<{ key: string }> {
  const form = new FormData()
  form.append('token', token)
  form.append('key', newName())
  form.append('file', file)
  const response = await fetch(settings.pictureUpload || ofDemoShop, {
    method: 'POST',
    body: form,
    signal: AbortSignal.timeout(PATIENCE)
  }).catch(() => undefined)
  const answer = (await response?.json().catch(() => undefined)) as { key?: unknown } | undefined
  if (!response?.ok || typeof answer?.key !== 'string') throw new RequestFailure(response?.status)
  return { ...answer, key: answer.key }
}
