import { covered } from '../../../core/covered'
import type { Dialogs } from '../../../core/dialogs'
import { say } from '../../../core/say'
import GalleryDialog from './GalleryDialog.vue'
import { picturesOf } from './useGallery'

/** Shows the pictures of goods once they have come; `onCover` follows each change of the one that stands for them. */
export async function openGallery(
  dialogs: Dialogs,
  { Id, GoodsName }: { Id: number; GoodsName: string },
  onCover: () => unknown
) {
  const mayOpen = dialogs.mark()
  const first = await covered(() => picturesOf(Id)).catch(say.failure)
  if (first && mayOpen()) void dialogs.open(GalleryDialog, { id: Id, name: GoodsName, first, onCover })
}
