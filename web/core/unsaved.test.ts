// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { effectScope } from 'vue'
import { guardDialog, guardPicked, guardTyped, holdWindow } from './unsaved'

it('a window that holds typed work asks before it closes, as long as its session lasts', () => {
  // `dispatchEvent` returns false once a listener has called `preventDefault` on a cancelable
  // event, which is how the page makes the browser ask.
  const isAsked = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))
  // `holdWindow` ties its listener to the current scope, so it runs inside one, and stopping that
  // removes the listener.
  const page = effectScope()
  page.run(holdWindow)
  sessionStorage.setItem('SessionKey', 'one')
  for (const guard of [guardTyped, guardDialog, guardPicked]) {
    const release = guard(() => true)
    const isHeld = isAsked()
    sessionStorage.removeItem('SessionKey')
    const isHeldAfterwards = isAsked()
    sessionStorage.setItem('SessionKey', 'one')
    release()
    expect([isHeld, isHeldAfterwards, isAsked()]).toEqual([true, false, false])
  }
  page.stop()
})
