import { isServed, staticServer } from '../../core/requests'
import { isPicture } from '../../shared/picture/isPicture'

export const pictureKinds = ['image/jpeg', 'image/png', 'image/gif']
const mostBytes = 2 * 1024 * 1024

/** Why a file can't be taken. */
export async function pictureFault(file: Blob) {
  if (!pictureKinds.includes(file.type)) return '只支持JPG、PNG、GIF格式'
  if (file.size > mostBytes) return '图片不能超过2MB'
  if (!(await isPicture(file))) return '文件不是图片，或者已经损坏'
}

/** The address of an uploaded picture, where it is one that a browser may show from anywhere. */
export function shownUpload(url: unknown, from: string): string | undefined {
  const address = typeof url === 'string' && url ? URL.parse(url, from) : undefined
  return address && /^https?:$/.test(address.protocol) ? address.href : undefined
}

/** Stores a picture beside the page, and gives its address; nothing when it did not arrive. */
export async function uploadPicture(file: File): Promise<string | undefined> {
  // beside the shell's own page nobody takes anything in
  const place = new URL('/upload', isServed ? location.href : staticServer)
  const form = new FormData()
  form.append('file', file)
  try {
    const response = await fetch(place, { method: 'POST', body: form, signal: AbortSignal.timeout(120_000) })
    const { url } = response.ok ? ((await response.json()) as { url?: unknown }) : {}
    return shownUpload(url, place.href)
  } catch {
    return undefined
  }
}
