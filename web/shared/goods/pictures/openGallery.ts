import { covered } from '../../../core/covered'
import type { Dialogs } from '../../../core/dialogs'
import { say } from '../../../core/say'
import { goodsAlbum } from './album'
import GalleryDialog from './GalleryDialog.vue'

/** Shows the pictures of goods once they have come; `onCover` follows each change of the one that stands for them. */
export async function openGallery(
  dialogs: Dialogs,
  { Id, GoodsName }: { Id: number; GoodsName: string },
  onCover: () => unknown
) {
  const mayOpen = dialogs.mark()
  const album = goodsAlbum(Id)
  const first = await covered(album.first).catch(say.failure)
  if (first && mayOpen()) void dialogs.open(GalleryDialog, { album, name: GoodsName, first, onCover })
}
