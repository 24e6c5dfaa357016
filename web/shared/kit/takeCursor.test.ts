// @vitest-environment happy-dom
import { nextTick } from 'vue'
import { expect, it } from 'vitest'
import { takeCursor } from './takeCursor'

it('what closes as a dialog opens leaves the cursor there, whichever way it takes back to the page', async () => {
  // nothing is laid out here
  Element.prototype.checkVisibility = () => true
  // The three places that focus passes through: the opener on the page, its menu, and the dialog
  // with a button inside.
  document.body.innerHTML = `
    <button>更多</button>
    <ul class="el-popper" tabindex="-1"></ul>
    <div aria-modal="true"><div class="app-dialog" tabindex="-1"><button>打印</button></div></div>`
  const [opener, menu, dialog, print] = ['button', 'ul', '.app-dialog', '.app-dialog button'].map(each =>
    document.querySelector<HTMLElement>(each)!
  )
  await takeCursor(dialog)
  for (const place of [dialog!, print!]) {
    place.focus()
    // Focus goes by way of the menu to the opener; one tick later it must be back where it last
    // was in the dialog.
    menu!.focus()
    opener!.focus()
    await nextTick()
    expect(document.activeElement).toBe(place)
  }
})
