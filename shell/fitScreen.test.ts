/*
 * Checks the sums for place and zoom by themselves, then the whole course with a faked window and
 * screen. The electron mock and the tests share one `screen` object, whose work area is exchanged
 * while a window is open and whose `follow` holds the listener for changed displays.
 */
import { EventEmitter } from 'node:events'
import type { BrowserWindow, Rectangle } from 'electron'
import { afterEach, expect, it, vi } from 'vitest'

/**
 * Hoisted, because the mock's factory runs for the import below, before ordinary constants of this
 * file have a value.
 */
const screen = vi.hoisted(() => ({ workArea: {} as Rectangle, follow: undefined as (() => void) | undefined }))
vi.mock('electron', () => ({
  screen: {
    // The same object stands for the display too, as only `workArea` is read from it.
    getDisplayMatching: () => screen,
    on: (_event: string, follow: () => void) => (screen.follow = follow),
    off: () => (screen.follow = undefined)
  }
}))
import { fitScreen, placeOn, zoomOn } from './fitScreen'

afterEach(() => void vi.useRealTimers())

const at = (x: number, y: number, width: number, height: number) => ({ x, y, width, height })
const large = at(0, 0, 1920, 1040)
const small = at(1920, 0, 1093, 574)

it.each([
  ['stays where it is put, also beyond an edge', large, at(1500, 300, 1360, 800), at(1500, 300, 1360, 800)],
  ['stays at the side that it was put to, with its unseen edges', large, at(-7, 0, 1074, 1047), at(-7, 0, 1074, 1047)],
  ['is cut to a smaller screen, and lies on it whole', small, at(2500, 100, 1360, 800), at(1920, 0, 1093, 574)],
  ['gets its least size where there is room again', large, at(1000, 500, 1093, 574), at(827, 340, 1093, 700)]
])('a window %s', (_how, area, window, place) => {
  // The edges are 14 wide, so a height of 1047 still fits the large screen: 1040 + 14 = 1054. In
  // the last row 574 is below the least height of 700; the window grows and moves to x = 1920 -
  // 1093 = 827 and y = 1040 - 700 = 340.
  expect(placeOn(area, window, 14)).toEqual(place)
})

it.each([
  ['as it is on a screen with room, however small the window', large, { width: 1010, height: 661 }, 1],
  ['smaller on a low one', at(0, 0, 1280, 680), { width: 1264, height: 630 }, 0.9],
  ['smaller on a narrow one', at(0, 0, 910, 1000), { width: 896, height: 960 }, 0.875],
  ['as it is where it has room all the same', at(0, 0, 1280, 699), { width: 1280, height: 720 }, 1]
])('the page is shown %s', (_how, area, page, zoom) => {
  // The smaller quotient decides: 630 / 700 = 0.9, and 896 / 1024 = 0.875. The first page is
  // narrower than 1024 too, but its screen isn't small, so the zoom stays 1.
  expect(zoomOn(area, page)).toBe(zoom)
})

/** On a screen that becomes a small one. Minimized, it has no size. */
function openWindow() {
  let bounds = at(100, 100, 1360, 800)
  const webContents = Object.assign(new EventEmitter(), { setZoomFactor: vi.fn() })
  const window = Object.assign(new EventEmitter(), {
    webContents,
    isShown: true,
    isDestroyed: () => false,
    isMinimized: () => !window.isShown,
    isNormal: () => window.isShown,
    getBounds: () => bounds,
    getContentBounds: () => (window.isShown ? bounds : at(0, 0, 0, 0)),
    setMinimumSize: () => {},
    setBounds: (place: Rectangle) => (bounds = place)
  })
  screen.workArea = large
  fitScreen(window as unknown as BrowserWindow)
  // Exchanged only after the first fit, which `fitScreen` makes at once: the window stays too
  // large until an event asks for another.
  screen.workArea = small
  return window
}

it.each([
  ['was moved to another', window => window.emit('move')],
  ['was resized', window => window.emit('resize')],
  ['comes back from the taskbar', window => window.emit('restore')],
  ['lies on one whose scaling has changed', () => screen.follow?.()]
] satisfies [string, (window: ReturnType<typeof openWindow>) => unknown][])(
  'a window fits its screen once it %s',
  (_how, happens) => {
    vi.useFakeTimers()
    const window = openWindow()
    window.isShown = false
    happens(window)
    vi.runAllTimers()
    // The one call is from opening; the event that came while the window was minimized has added
    // none.
    expect(window.webContents.setZoomFactor.mock.calls).toEqual([[1]])
    window.isShown = true
    happens(window)
    vi.runAllTimers()
    expect(window.getBounds()).toEqual(small)
    // 574 / 700 = 0.82, which is less than 1093 / 1024.
    expect(window.webContents.setZoomFactor).toHaveBeenLastCalledWith(0.82)
    window.emit('closed')
    expect(screen.follow).toBeUndefined()
  }
)
