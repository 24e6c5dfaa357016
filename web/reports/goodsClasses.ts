import { quietly } from '../core/accepted'
import { post } from '../core/requests'
import { root } from '../core/root'
import { pageOf } from '../shared/list/pageOf'

/** Reads the shop's goods classes for the choices on its reports; without an answer they stay as they are. */
export async function loadGoodsClasses() {
  const page = pageOf(await quietly(post('goodsclass/GetList', {})))
  // the first stands for what is sold most
  if (page) root.goodsclasslist = page.rows.slice(1)
}
