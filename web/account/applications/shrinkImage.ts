/** The largest photo that is taken on, and the largest side of one. */
export const largestFile = 8_388_608
const largestSide = 8000
/** The longer side of what comes out, and the shortest one that is still tried. */
const longest = 2400
const shortest = 32
const tries = 6
/** Anything smaller is no picture. */
const emptyFile = 32

/** Why a photo can't be sent, in words for whoever chose it. */
export class ImageFault extends Error {}

const sized = (side: number, factor: number) => Math.max(1, Math.round(side * factor))

/** The picture as it is meant to be seen: a photo knows how the camera was held. */
async function decoded(file: File) {
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (picture && picture.width && picture.height && Math.max(picture.width, picture.height) <= largestSide)
    return picture
  picture?.close()
  throw new ImageFault('这张图无法打开')
}

function encoded(picture: ImageBitmap, width: number, height: number, type: string, quality?: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const surface = canvas.getContext('2d')!
  if (type === 'image/jpeg') {
    surface.fillStyle = '#ffffff'
    surface.fillRect(0, 0, width, height)
  }
  surface.drawImage(picture, 0, 0, width, height)
  return new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type, quality))
}

/** Makes it smaller, and a JPEG plainer, until it fits; nothing when it never does. */
async function fitted(picture: ImageBitmap, type: string, maxBytes: number) {
  const first = Math.min(1, longest / Math.max(picture.width, picture.height))
  let [width, height] = [sized(picture.width, first), sized(picture.height, first)]
  for (let number = 0; number < tries; number++) {
    const quality = type === 'image/jpeg' ? Math.max(0.6, (90 - 6 * number) / 100) : undefined
    const result = await encoded(picture, width, height, type, quality)
    if (result && result.size > emptyFile && result.size <= maxBytes) return result
    ;[width, height] = [sized(width, 0.75), sized(height, 0.75)]
    if (Math.min(width, height) < shortest) return
  }
}

/** A chosen photo as a JPEG or PNG of at most so many bytes. Fails with an `ImageFault`. */
export async function shrinkImageFile(file: File | undefined, maxBytes: number): Promise<File> {
  if (!file || !['image/jpeg', 'image/png'].includes(file.type)) throw new ImageFault('只接收 jpg 或 png')
  if (file.size > largestFile) throw new ImageFault('图片太大')
  const picture = await decoded(file)
  try {
    const result = await fitted(picture, file.type, maxBytes)
    if (!result) throw new ImageFault('图片处理后仍然太大')
    const name = (file.name || 'photo').replace(/\.[^.]+$/, '')
    return new File([result], `${name}.${file.type === 'image/png' ? 'png' : 'jpg'}`, { type: file.type })
  } catch (problem) {
    throw problem instanceof ImageFault ? problem : new ImageFault('图片处理失败')
  } finally {
    picture.close()
  }
}
