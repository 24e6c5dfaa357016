import { reactive } from 'vue'
import { mallCategory, type CatalogueGoods, type MallListing } from '../../../../contract'
import { resultOf } from '../../../core/accepted'
import { covered } from '../../../core/covered'
import type { Dialogs } from '../../../core/dialogs'
import { jsonText } from '../../../core/json'
import { post } from '../../../core/requests'
import { say } from '../../../core/say'
import { session } from '../../../core/session'
import { picturesIn, type Album } from '../../../shared/goods/pictures/album'
import { newGoodsFilter, type GoodsFilter } from '../../../shared/goods/useGoodsList'
import EditorDialog from './EditorDialog.vue'
import { listingOf, newListing } from './listing'

/** How the list of goods for variants was left, with what was picked there and not taken over yet. */
export interface SpecPicker {
  filter: GoodsFilter
  picked: readonly CatalogueGoods[]
  keep: (picked: readonly CatalogueGoods[]) => void
}

/** Pictures of a stored listing: the first one is its cover until another is chosen. */
const listingAlbum = (Id: number): Album => ({
  most: 10,
  store: 'GoodsList',
  read: async () => picturesIn((await resultOf(post('WareGoodsList/GetWareGood', { gId: Id }))).ImagesList),
  keep: keys => post('GoodsList/UpdateImagesList', { Id, keys }),
  setCover: address => post('GoodsList/UpdateCoverImage', { Id, keys: address && JSON.stringify(address) }),
  hasCover: true,
  doneBy: 'result 1',
  said: { added: count => `上传成功${count}`, removed: '删除成功', covered: '已设置为封面' }
})

/** Opens the editor of the supplier's listings over their list. */
export function useEditor(dialogs: Dialogs, list: { search: () => unknown; reload: () => unknown }) {
  const picker: SpecPicker = {
    filter: reactive(newGoodsFilter()),
    picked: [],
    keep: goods => (picker.picked = goods)
  }
  const categories = jsonText<string[]>(session.get('Classify'), [])

  async function open(given: Omit<InstanceType<typeof EditorDialog>['$props'], 'picker' | 'categories'>) {
    if (!(await dialogs.open(EditorDialog, { picker, categories, ...given }))) return
    // covered: the next editor takes the name from its row
    await (given.record.Id ? list.reload() : list.search())
  }

  return {
    addListing() {
      picker.keep([])
      const [Class = ''] = categories
      void open({ record: newListing(Class, mallCategory(Class)?.kinds[0]) })
    },
    /** It opens once all of this listing is there, and only over the list that it was opened from. */
    async editListing(listing: MallListing) {
      const { Id, CoverImage } = listing
      const mayOpen = dialogs.mark()
      const load = () =>
        Promise.all([
          resultOf(post('WareGoodsList/GetWareGood', { gId: Id })),
          resultOf(post('GoodsList/getQiniuToken', {}))
        ])
      const [detail, token] = (await covered(load).catch(say.failure)) ?? []
      if (!detail || !mayOpen()) return
      const pictures = picturesIn(detail.ImagesList)
      await open({
        record: listingOf(listing, detail),
        album: listingAlbum(Id),
        first: { cover: jsonText(CoverImage, ''), pictures, token },
        onCover: list.reload
      })
    }
  }
}
