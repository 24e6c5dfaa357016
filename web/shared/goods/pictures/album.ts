import type { Ask, Json, StoredPicture } from '../../../../contract'
import { resultOf, type Answered, type DoneBy } from '../../../core/accepted'
import { jsonText } from '../../../core/json'
import { post, RequestFailure } from '../../../core/requests'
import { rowsOf } from '../../list/pageOf'

/** The pictures of something: where they are listed, and how many there may be. */
export interface Album {
  most: number
  /** Whose calls let files into the store and out of it. */
  store: 'GoodsList' | 'WareGoodsList'
  /** The list as the server has it now. */
  read: () => Promise<StoredPicture[]>
  keep: (list: Json<StoredPicture[]>) => Promise<Answered>
  /** Another one stands for it; an empty address for none. */
  setCover?: (address: string) => Promise<Answered>
  /** One of them always does: the first, until another is chosen. */
  hasCover?: boolean
  /** What the server says of a change that was saved. */
  doneBy: DoneBy
  /** What is said of each change; by default only of new pictures. */
  said?: { added: (count: number) => string; removed: string; covered: string }
}

/** What an album shows first. */
export interface FirstPictures {
  cover: string
  pictures: StoredPicture[]
  /** That lets files into the store; asked for when it is missing. */
  token?: string
}

export const picturesIn = (list: Json<StoredPicture[]> | null | undefined) =>
  rowsOf(jsonText<StoredPicture[]>(list, []))

async function ofGoods(ask: Ask<'GoodsList/GetImagesList'>) {
  const [row] = await resultOf(post('GoodsList/GetImagesList', ask))
  if (!row) throw new RequestFailure(200, { message: '商品已删除，请刷新列表' })
  return { cover: row.Images ?? '', pictures: picturesIn(row.ImagesList) }
}

/** Those of goods in the shop's stock; without a cover a built-in picture may stand for them. */
export const goodsAlbum = (Id: number): Album & { first: () => Promise<FirstPictures> } => ({
  most: 20,
  store: 'GoodsList',
  first: () => ofGoods({ Id }),
  read: async () => (await ofGoods({ Id })).pictures,
  keep: keys => post('GoodsList/UpdateImagesList', { Id, keys }),
  setCover: keys => post('GoodsList/UpdateImages', { Id, keys }),
  doneBy: 'status'
})
