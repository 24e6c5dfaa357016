import { ref } from 'vue'
import type { ShopRecord } from '../../contract'
import { quietly } from '../core/accepted'
import { withNumbers } from '../core/inForm'
import { newest } from '../core/newest'
import { post } from '../core/requests'
import { root } from '../core/root'
import { session } from '../core/session'

// a late answer to the session before is overtaken too
const staff = newest(() => quietly(post('Master/GetAllMaster')))

/** The lists that all pages of a session share. A load that fails keeps what there was. */
export function useLists() {
  const ownShops = ref<ShopRecord[]>([])
  const messageCount = ref(0)
  const shops = newest(() => quietly(post('Default/GetShopList', {})))
  const messages = newest(() => quietly(post('Tea/GetSmsList', { State: 0 }), 'code 1'))

  async function loadShops() {
    const list = await shops()
    if (Array.isArray(list)) ownShops.value = list
  }

  async function loadMessageCount() {
    messageCount.value = Number((await messages()) ?? messageCount.value) || 0
  }

  async function loadStaff() {
    const found = await staff()
    // without it nobody could be chosen anywhere, not even to take over the shift
    if (!Array.isArray(found)) return void (session.get('SessionKey') && setTimeout(loadStaff, 10_000))
    const list = found.map(person => withNumbers(person, ['Id']))
    root.stafflist = list
    session.set('stafflist', JSON.stringify(list))
  }

  return { ownShops, messageCount, loadShops, loadMessageCount, loadStaff }
}
