import { ref, watch } from 'vue'
import type { Announcement } from '../../../contract'
import { quietly } from '../../core/accepted'
import { whenFree } from '../../core/notices'
import { post } from '../../core/requests'
import { session } from '../../core/session'
import { applyAnnounceList, idOf, muteList, seenList } from './announcements'

/** The announcements that pop up, and which of them are not to come again. */
export function useAnnouncements() {
  const announceVisible = ref(false)
  const announceRows = ref<Announcement[]>([])
  const announceMute = ref<Record<number, boolean>>({})
  let loading = false
  let reloadWanted = false

  /** Any number of calls while a load is under way make one more. */
  async function loadLoginAnnounce(): Promise<void> {
    const login = session.get('SessionKey')
    if (!login) return
    if (loading) return void (reloadWanted = true)
    loading = true
    const muted = muteList().read()
    const seen = seenList().read()
    const answer = await quietly(post('Announce/GetList', {}))
    // what nobody has asked for doesn't open over a checkout
    if (!announceVisible.value) await whenFree()
    loading = false
    // whoever logs in next has seen nothing of it
    if (session.get('SessionKey') !== login) return
    if (answer) show(answer.rows ?? [], muted, seen)
    if (!reloadWanted) return
    reloadWanted = false
    return loadLoginAnnounce()
  }

  function show(published: Announcement[], muted: number[], seen: number[]) {
    const { rows, fresh } = applyAnnounceList(published, muted, seen, announceVisible.value ? announceRows.value : [])
    for (const id of fresh) announceMute.value[id] = false
    if (fresh.length) seenList().write([...seen, ...fresh])
    // an emptied dialog keeps its rows while it fades
    if (rows.length) announceRows.value = rows
    announceVisible.value = rows.length > 0
  }

  function persistAnnounceMute() {
    const shown = announceRows.value.map(idOf)
    const ticked = shown.filter(id => announceMute.value[id])
    const list = muteList()
    list.write([...list.read().filter(id => !shown.includes(id)), ...ticked])
  }

  watch(announceVisible, visible => visible || persistAnnounceMute())

  return { announceVisible, announceRows, announceMute, loadLoginAnnounce, persistAnnounceMute }
}
