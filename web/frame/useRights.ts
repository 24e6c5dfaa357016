import { computed, ref, watch } from 'vue'
import type { PermissionTree } from '../../contract'
import { quietly } from '../core/accepted'
import { jsonText } from '../core/json'
import { isDialogOpen } from '../core/notices'
import { checkPermission, type Needed } from '../core/permission'
import { rightsRefused } from '../core/progress'
import { post } from '../core/requests'
import { currentRoute, go } from '../core/router'
import { session, writePermissions } from '../core/session'
import { isUnsaved } from '../core/unsaved'

/**
 * Somebody may lose or get rights while he works: once the server refuses for that, they are read again. The menus follow
 * at once, the shown page only when it holds nothing that would be lost.
 */
export function useRights() {
  const text = ref(session.get('LOGIN_USER_BUTTON_AUTH'))
  const tree = computed(() => jsonText<PermissionTree>(text.value, []))

  let asked = -Infinity
  watch(rightsRefused, async () => {
    if (performance.now() - asked < 60_000) return
    asked = performance.now()
    const now = (await quietly(post('Setting/GetAllPermission')))?.[0]?.PermissionString
    if (now && jsonText<PermissionTree>(now, []).length) text.value = now
  })

  /** Counts the rights that the shown page has begun with: it begins anew with others. */
  const page = ref(0)
  let shown = text.value
  watch(
    () => !isDialogOpen() && !isUnsaved() && text.value,
    async now => {
      if (!now || now === shown) return
      shown = now
      writePermissions(now)
      const { chosen } = (history.state ?? {}) as { chosen?: number[] }
      await go({ path: currentRoute().fullPath, replace: true, force: true, state: chosen && { chosen } })
      page.value++
    }
  )

  return { page, may: (needed?: Needed) => checkPermission(needed, tree.value) === 0 }
}
