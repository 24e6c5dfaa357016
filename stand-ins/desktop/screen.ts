import { EventEmitter } from 'node:events'
import type { Rectangle } from 'electron'
import { options } from './options'

/** Side by side, from the left. What a page is made for has room on one that nobody has told of. */
function freeAreas(sizes = [[1920, 1040]]) {
  let x = 0
  return sizes.map(([width, height]) => ({ x: (x += width) - width, y: 0, width, height }))
}

const overlap = (from: number, length: number, other: number, otherLength: number) =>
  Math.max(0, Math.min(from + length, other + otherLength) - Math.max(from, other))

class Screen extends EventEmitter {
  private displays = freeAreas(options.screens).map(displayOf)

  getPrimaryDisplay = () => this.displays[0]

  getDisplayMatching({ x, y, width, height }: Rectangle) {
    const shown = ({ workArea }: (typeof this.displays)[number]) =>
      overlap(x, width, workArea.x, workArea.width) * overlap(y, height, workArea.y, workArea.height)
    return this.displays.toSorted((one, other) => shown(other) - shown(one))[0]
  }

  /** The first screen gets another scaling, or its taskbar comes or goes. */
  change(width: number, height: number) {
    const display = displayOf({ x: 0, y: 0, width, height })
    this.displays = [display, ...this.displays.slice(1)]
    this.emit('display-metrics-changed', {}, display, ['workArea'])
  }
}

const displayOf = (workArea: Rectangle) => ({ workArea, workAreaSize: workArea })

export const screen = new Screen()
