import { computed, reactive, shallowRef } from 'vue'
import type { StoredPicture } from '../../../../contract'
import { quietly, resultOf } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { jsonText } from '../../../core/json'
import { post } from '../../../core/requests'
import { say } from '../../../core/say'
import { storedAddress, storePicture } from '../../picture/store'

export const mostPictures = 20
const largest = 10 * 1024 * 1024

/** What is wrong with a file that is to become a picture. */
function pictureFault({ name, size }: Pick<File, 'name' | 'size'>) {
  if (size > largest) return '图片大小不能超过10M'
  const ending = name.split('.').at(-1)!.toLowerCase()
  return ['jpg', 'jpeg', 'png'].includes(ending) ? undefined : '上传文件只能是 jpg, jpeg, png格式!'
}

const isSame = (one: StoredPicture, other: StoredPicture) => one.uid === other.uid && one.url === other.url

/** The pictures of goods as the server has them now. */
export async function picturesOf(id: number) {
  const [row] = await resultOf(post('GoodsList/GetImagesList', { Id: id }))
  return row && { cover: row.Images ?? '', pictures: jsonText<StoredPicture[]>(row.ImagesList, []) }
}

/**
 * The pictures of one kind of goods. Whatever was begun for them ends with them, also when the gallery shows others by
 * then; each change is made to the list as it is at that moment.
 */
export function useGallery(id: number, first: { cover: string; pictures: StoredPicture[] }, onCover: () => void) {
  const pictures = shallowRef(first.pictures)
  const coming = reactive(new Set<File>())
  const token = quietly(post('GoodsList/getQiniuToken', {})).then(given => given ?? '')

  let last: Promise<unknown> = Promise.resolve()
  function change(edit: (list: StoredPicture[]) => StoredPicture[], success?: string) {
    const save = () =>
      carryOut({
        async send() {
          const list = edit((await picturesOf(id))?.pictures ?? []).map(picture => ({
            ...picture,
            url: picture.response?.key ? storedAddress(picture.response.key) : picture.url
          }))
          const answer = await post('GoodsList/UpdateImagesList', { Id: id, keys: JSON.stringify(list) })
          if (answer.code === '1') pictures.value = list
          return answer
        },
        success
      })
    const saved = last.then(save)
    last = saved
    return saved
  }

  const setCover = async (keys: string) => {
    const done = await carryOut({ send: () => post('GoodsList/UpdateImages', { Id: id, keys }) })
    if (done) onCover()
    return done
  }

  async function store(file: File): Promise<StoredPicture[]> {
    try {
      const response = await storePicture(file, await token)
      const { name } = file
      return [{ name, url: storedAddress(response.key), uid: response.key, status: 'success', response }]
    } catch {
      say.error(`“${file.name}”没有上传成功，请重试`)
      return []
    }
  }

  return {
    pictures: computed(() => pictures.value),
    coming,
    setCover,
    /** A choice that is too many for the list is left alone as a whole. */
    async upload(files: readonly File[]) {
      if (pictures.value.length + coming.size + files.length > mostPictures) return
      const good = files.filter(file => {
        const fault = pictureFault(file)
        if (fault) say.error(fault)
        return !fault
      })
      for (const file of good) coming.add(file)
      const stored = (await Promise.all(good.map(store))).flat()
      if (stored.length) await change(list => [...list, ...stored], '上传成功')
      for (const file of good) coming.delete(file)
    },
    /** The file goes only when nothing names it any more. */
    async remove(picture: StoredPicture) {
      if (!(await change(list => list.filter(each => !isSame(each, picture))))) return
      const key = picture.response?.key
      if (!key) return
      if (first.cover === storedAddress(key)) await setCover('')
      await post('GoodsList/delQiniufile', { key }).catch(() => {}) // a file that nobody sees any more
    }
  }
}
