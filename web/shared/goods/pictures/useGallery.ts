import { computed, reactive, ref, shallowRef } from 'vue'
import type { StoredPicture } from '../../../../contract'
import { quietly, type Answered } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { withLastWord } from '../../../core/lastWord'
import { post } from '../../../core/requests'
import { say } from '../../../core/say'
import { isPicture } from '../../picture/isPicture'
import { storedAddress, storePicture } from '../../picture/store'
import type { Album, FirstPictures } from './album'

const largest = 10 * 1024 * 1024

/** What is wrong with a file that is to become a picture. */
async function pictureFault(file: File) {
  if (file.size > largest) return '图片大小不能超过10M'
  const ending = file.name.split('.').at(-1)!.toLowerCase()
  if (!['jpg', 'jpeg', 'png'].includes(ending) || !(await isPicture(file))) return '上传文件只能是 jpg, jpeg, png格式!'
}

const isSame = (one: StoredPicture, other: StoredPicture) => one.uid === other.uid && one.url === other.url

/** Where a picture is found; lists that others have written may name no address, or an old one. */
const addressOf = ({ url, response }: StoredPicture) => (response?.key ? storedAddress(response.key) : url)

/**
 * The pictures of one thing. Whatever was begun for them ends with them, also when the gallery shows others by then; each
 * change is made to the list as it is at that moment.
 */
export function useGallery(album: Album, first: FirstPictures, onCover: () => unknown = () => {}) {
  const pictures = shallowRef(first.pictures)
  const cover = ref(first.cover)
  const coming = reactive(new Set<File>())
  const token = first.token ?? quietly(post(`${album.store}/getQiniuToken`, {})).then(given => given ?? '')

  const save = (send: () => Promise<Answered>, otherwise: string, success?: string) =>
    carryOut({ send, otherwise, success, doneBy: album.doneBy })

  let last: Promise<unknown> = Promise.resolve()
  function change(
    edit: (list: StoredPicture[]) => StoredPicture[],
    otherwise: string,
    success?: (count: number) => string
  ) {
    const saved = last.then(async () => {
      let list: StoredPicture[] = []
      async function send() {
        list = edit(await album.read()).map(picture => ({ ...picture, url: addressOf(picture) }))
        return withLastWord(album.keep(JSON.stringify(list)), isKept)
      }
      const isKept = async () => {
        const now = await album.read()
        return now.length === list.length && list.every(picture => now.some(each => isSame(each, picture)))
      }
      const done = await save(send, otherwise)
      if (!done) return
      pictures.value = list
      if (success) say.success(success(list.length))
      return done
    })
    last = saved
    return saved
  }

  async function setCover(address: string, success = album.said?.covered) {
    const done = await save(() => album.setCover!(address), '设置封面失败', success)
    if (!done) return
    cover.value = address
    onCover()
    return done
  }

  /** Files in the store, by what tells them apart. Chosen again after a lost answer, they are in the list only once. */
  const known = new Map<string, StoredPicture>()
  async function store(file: File): Promise<StoredPicture[]> {
    const { name, size, lastModified } = file
    const mark = [name, size, lastModified].join()
    try {
      if (!known.has(mark)) {
        const response = await storePicture(file, await token)
        const url = storedAddress(response.key)
        known.set(mark, { name, url, uid: response.key, status: 'success', response })
      }
      return [known.get(mark)!]
    } catch {
      say.error(`“${file.name}”没有上传成功，请重试`)
      return []
    }
  }

  const isCover = (picture: StoredPicture) => !!cover.value && [picture.url, addressOf(picture)].includes(cover.value)

  return {
    most: album.most,
    pictures: computed(() => pictures.value),
    coming,
    /** Whether a picture stands for the thing. */
    isCover,
    setCover,
    /** A choice that is too many for the list is left alone as a whole. */
    async upload(files: readonly File[]) {
      if (pictures.value.length + coming.size + files.length > album.most) return
      for (const file of files) coming.add(file)
      const storing: Promise<StoredPicture[]>[] = []
      // one after another: large ones fill the memory while they are looked at
      for (const file of files) {
        const fault = await pictureFault(file)
        if (!fault) storing.push(store(file))
        else {
          say.error(fault)
          coming.delete(file)
        }
      }
      const stored = (await Promise.all(storing)).flat()
      const added = album.said?.added ?? (() => '上传成功')
      const add = (list: StoredPicture[]) => [
        ...list,
        ...stored.filter(picture => !list.some(each => isSame(each, picture)))
      ]
      const done = stored.length && (await change(add, '上传失败', added))
      for (const file of files) coming.delete(file)
      if (done && album.hasCover && pictures.value.length === stored.length) await setCover(pictures.value[0]!.url)
    },
    /** The file goes only when nothing names it any more. */
    async remove(picture: StoredPicture) {
      const said = album.said?.removed
      const without = (list: StoredPicture[]) => list.filter(each => !isSame(each, picture))
      const done = await change(without, '删除失败', said ? () => said : undefined)
      if (!done) return
      for (const [mark, { uid }] of known) if (uid === picture.uid) known.delete(mark)
      const key = picture.response?.key
      if (isCover(picture) && album.setCover) await setCover(album.hasCover ? (pictures.value[0]?.url ?? '') : '', '')
      if (key) await post(`${album.store}/delQiniufile`, { key }).catch(() => {}) // a file that nobody sees any more
    }
  }
}

export type Gallery = ReturnType<typeof useGallery>
