import { onMounted, ref } from 'vue'
import { mayOpen } from '../../core/mayOpen'
import { go, isLoadedFor } from '../../core/router'

/**
 * For a frame of pages that begins with one of them whenever it is created, whatever page was asked for, unless the
 * browser was reloaded for that one, or the first may not be seen. Tells when it has: until then the frame shows none, since one that is left at once
 * would ask the server for nothing. So of two frames, one inside the other, the outer one says where they begin.
 */
export function useFirstPage(path?: string) {
  const hasBegun = ref(!path || !mayOpen(path) || isLoadedFor())
  onMounted(async () => {
    if (path && !hasBegun.value) await go({ path, replace: true })
    hasBegun.value = true
  })
  return hasBegun
}
