import { screen, type BrowserWindow, type Rectangle, type Size } from 'electron'

/** What the page is made for. With less room, the buttons at its lower end are out of reach. */
const least: Size = { width: 1024, height: 700 }

/** How small the window may get on a screen with this free area. */
const leastOn = (area: Size): Size => ({
  width: Math.min(least.width, area.width),
  height: Math.min(least.height, area.height)
})

/**
 * Where a window lies on its screen. One that is neither too large nor too small for it stays where somebody put it.
 * `edges`: how much wider it is than its page. On Windows nobody sees these edges, and a window that was put to a side
 * of the screen has them beyond it.
 */
export function placeOn(area: Rectangle, window: Rectangle, edges = 0): Rectangle {
  const lower = leastOn(area)
  const fits = (side: 'width' | 'height') => window[side] >= lower[side] && window[side] <= area[side] + edges
  if (fits('width') && fits('height')) return window
  const width = Math.min(Math.max(window.width, lower.width), area.width)
  const height = Math.min(Math.max(window.height, lower.height), area.height)
  const x = Math.max(Math.min(window.x, area.x + area.width - width), area.x)
  const y = Math.max(Math.min(window.y, area.y + area.height - height), area.y)
  return { x, y, width, height }
}

/** The page's zoom: a screen that is too small for it shows all of it, only smaller. */
export function zoomOn(area: Size, page: Size) {
  const isSmall = area.width < least.width || area.height < least.height
  return isSmall ? Math.min(1, page.width / least.width, page.height / least.height) : 1
}

/** In ms. The system resizes windows itself while they are dragged, and when a screen's scaling changes. */
const AT_REST = 200

/** Keeps the window within the free area of the screen that it lies on, and the whole page within the window. */
export function fitScreen(window: BrowserWindow) {
  let pause: ReturnType<typeof setTimeout> | undefined

  function fit() {
    // a minimized window has no size
    if (window.isDestroyed() || window.isMinimized()) return
    const bounds = window.getBounds()
    const { workArea } = screen.getDisplayMatching(bounds)
    const { width, height } = leastOn(workArea)
    window.setMinimumSize(width, height)
    const place = placeOn(workArea, bounds, bounds.width - window.getContentBounds().width)
    // the system itself sees to a maximized one
    if (place !== bounds && window.isNormal()) window.setBounds(place)
    window.webContents.setZoomFactor(zoomOn(workArea, window.getContentBounds()))
  }

  function fitAtRest() {
    clearTimeout(pause)
    pause = setTimeout(fit, AT_REST)
  }

  window.on('resize', fitAtRest)
  window.on('move', fitAtRest)
  window.on('restore', fitAtRest)
  screen.on('display-metrics-changed', fitAtRest)
  window.on('closed', () => {
    clearTimeout(pause)
    screen.off('display-metrics-changed', fitAtRest)
  })
  // each site has a zoom of its own, and the pages that tell of a failure are others
  window.webContents.on('did-navigate', fit)
  fit()
}
