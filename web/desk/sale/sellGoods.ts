import { say } from '../../core/say'
import { loadClasses } from '../../shared/goods/useGoodsList'
import type { Desk } from '../desk'
import SaleDialog from './SaleDialog.vue'

/** Sells goods without a room. */
export async function sellGoods(desk: Desk) {
  const classes = await loadClasses().catch((error: unknown) => say.failure(error))
  if (!classes || desk.dialogs.isOpen(SaleDialog)) return
  await desk.dialogs.open(SaleDialog, { desk, classes })
}
