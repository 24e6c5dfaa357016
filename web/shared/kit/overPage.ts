import { createApp, h, watch } from 'vue'
import { provideDialogs, type Dialogs } from '../../core/dialogs'
import { speakChinese } from '../../core/locale'
import { currentRoute } from '../../core/router'
import DialogHost from './DialogHost.vue'

let dialogs: Dialogs | undefined

/**
 * The dialogs over whatever page is shown, for what can be opened from many of them: none has to hold it. They go with
 * the page.
 */
export function overPage(): Dialogs {
  if (!dialogs) {
    const host = createApp({
      setup() {
        const own = (dialogs = provideDialogs())
        watch(currentRoute, () => [...own.shown].forEach(entry => entry.done()))
        return () => h(DialogHost, { dialogs: own })
      }
    })
    speakChinese(host)
    host.mount(document.createElement('div'))
  }
  return dialogs!
}
