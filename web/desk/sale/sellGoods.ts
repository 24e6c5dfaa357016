/*
 * Opens the sale dialog once the goods classes are loaded and any unsaved paid sale was asked
 * about.
 */
import { covered } from '../../core/covered'
import { loadClasses } from '../../shared/goods/useGoodsList'
import type { Desk } from '../desk'
import SaleDialog from './SaleDialog.vue'
import { unsavedSale } from './unsaved'

/**
 * Holds off a second call while the question is open, when isOpen can't see a dialog yet.
 */
let isAsking = false

/** Sells goods without a room. */
export async function sellGoods(desk: Desk) {
  const classes = await covered(loadClasses)
  if (!classes || isAsking || desk.dialogs.isOpen(SaleDialog)) return
  isAsking = true
  const begun = await unsavedSale()
  isAsking = false
  await desk.dialogs.open(SaleDialog, { desk, classes, begun })
}
