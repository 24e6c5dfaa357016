import { onScopeDispose, reactive, ref } from 'vue'
import { notDone, readable, type Answered } from '../../core/accepted'
import { RequestFailure } from '../../core/requests'
import { say } from '../../core/say'
import { ImageFault, largestFile, shrinkImageFile } from './shrinkImage'

const mostBytes = 2_097_152

export interface Picture {
  /** What is shown of it. */
  readonly src: string
  /** The server has it. */
  readonly isThere: boolean
  /** It is on its way there. */
  readonly busy: boolean
  /** Makes a chosen photo smaller and sends it. */
  choose: (file?: File) => void
  /** Fetches the one that the server has; a photo that is chosen meanwhile stays. */
  fetch: (read: () => Promise<string>) => Promise<void>
  /** Waits until nothing is on its way. */
  settled: () => Promise<void>
}

interface Plan {
  /** Sends the photo in the field `file`; a "1" says that it is there. */
  send: (form: FormData) => Promise<Answered>
  /** Said when nobody says why it failed. */
  otherwise: string
  /** Said when it has arrived. */
  success?: string
}

/** A photo of an application. Of two the newer one stays, here and on the server. */
export function usePicture({ send, otherwise, success }: Plan): Picture {
  const src = ref('')
  const isThere = ref(false)
  const busy = ref(false)
  let last = 0
  let running = Promise.resolve()

  function show(source: string) {
    if (src.value.startsWith('blob:')) URL.revokeObjectURL(src.value)
    src.value = source
  }
  onScopeDispose(() => show(''))

  async function upload(file: File, before: Promise<void>) {
    const mine = ++last
    const isNewest = () => mine === last
    busy.value = true
    isThere.value = false
    try {
      const small = await shrinkImageFile(file, mostBytes)
      if (!isNewest()) return
      show(URL.createObjectURL(small))
      // the older one must not arrive after this one
      await before
      if (!isNewest()) return
      const form = new FormData()
      form.append('file', small)
      const answer = readable(await send(form))
      if (!isNewest()) return
      const reason = notDone(answer, 'code 1')
      if (reason !== undefined) throw new RequestFailure(200, { message: reason })
      isThere.value = true
      if (success) say.success(answer.message || success)
    } catch (problem) {
      if (!isNewest()) return
      show('')
      if (problem instanceof ImageFault) return say.error(problem.message)
      if (!(problem instanceof RequestFailure)) throw problem
      say.error((problem.status === 200 && problem.reason) || otherwise)
    } finally {
      if (isNewest()) busy.value = false
    }
  }

  function choose(file?: File) {
    if (!file) return
    if (file.size > largestFile) return say.error('图片太大')
    running = upload(file, running)
  }

  async function fetch(read: () => Promise<string>) {
    const mine = ++last
    isThere.value = true
    // whoever sees no preview still knows that there is one
    const source = await read().catch(() => '')
    if (mine === last) show(source)
  }

  async function settled() {
    while (busy.value) await running
  }

  return reactive({ src, isThere, busy, choose, fetch, settled })
}
