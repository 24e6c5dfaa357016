import { ref } from 'vue'
import type { ShopRecord } from '../../contract'
import { newest } from '../core/newest'
import { post } from '../core/requests'
import { root } from '../core/root'
import { session } from '../core/session'

// a late answer to the session before is overtaken too
const staff = newest(() => post('Master/GetAllMaster'))

/** The lists that all pages of a session share. A load that fails keeps what there was. */
export function useLists() {
  const shoplist = ref<ShopRecord[]>([])
  const smsnum = ref(0)
  const shops = newest(() => post('Default/GetShopList', {}))
  const messages = newest(() => post('Tea/GetSmsList', { State: 0 }))

  const quietly = (load: () => Promise<void>) => () => void load().catch(() => {})

  const initshop = quietly(async () => {
    const answer = await shops()
    if (answer.code === '1') shoplist.value = answer.result
  })

  const GetSmsList = quietly(async () => {
    const answer = await messages()
    if (answer.code === '1') smsnum.value = Number(answer.result) || 0
  })

  const loadwindowsdata = quietly(async () => {
    const answer = await staff()
    if (answer.code !== '1') return
    root.stafflist = answer.result
    session.set('stafflist', JSON.stringify(answer.result))
  })

  return { shoplist, smsnum, initshop, GetSmsList, loadwindowsdata }
}
