import { computed, nextTick, onMounted, onUnmounted, reactive, ref, shallowRef, watch } from 'vue'

/** Tables with more rows than these are long. */
const LONG = 200
/** Rows that come and go together, at the least. */
const BLOCK = 10
/** What is drawn above and below what is seen, in pixels: enough for the next turn of the wheel. */
const AROUND = 250

/** What is printed, or taken as a picture, has all its rows. */
const isWhole = ref(false)
addEventListener('beforeprint', () => (isWhole.value = true))
addEventListener('afterprint', () => (isWhole.value = false))

/** Draws all rows of all tables while `work` looks at them. */
export async function withAllRows<Result>(work: () => Promise<Result>) {
  isWhole.value = true
  try {
    await nextTick()
    return await work()
  } finally {
    isWhole.value = false
  }
}

/**
 * Of a long table only the rows in sight and those around them are drawn. The place of the others is left free `above`
 * and `below`, in pixels; a row that holds it has to be `aria-hidden`. `begins` tells where rows may be parted.
 */
export function rowsInSight<Row>(
  all: () => readonly Row[],
  body: () => HTMLTableSectionElement | null | undefined,
  begins: (row: Row) => boolean = () => true
) {
  const isLong = computed(() => !isWhole.value && all().length > LONG)
  /** Where each block starts, and where the last one ends. */
  const starts = computed(() => {
    const found = [0]
    const rows = all()
    for (let at = BLOCK; at < rows.length; at++) if (at - found.at(-1)! >= BLOCK && begins(rows[at]!)) found.push(at)
    return [...found, rows.length]
  })
  /** The blocks that are drawn, from the first up to the one that follows the last. */
  const drawn = shallowRef<readonly [from: number, to: number]>([0, 2])
  /** How high each block was when it was drawn. */
  let heights: number[] = []
  /** What the others are taken for: as high as the first that were drawn. */
  const rowHeight = ref(41)

  const blockHeight = (block: number) =>
    heights[block] ?? (starts.value[block + 1]! - starts.value[block]!) * rowHeight.value
  const heightOf = (from: number, to: number) => {
    let sum = 0
    for (let block = from; block < to; block++) sum += blockHeight(block)
    return sum
  }
  const last = () => starts.value.length - 1
  const range = computed(() => [Math.min(drawn.value[0], last() - 1), Math.min(drawn.value[1], last())] as const)

  function look() {
    if (!isLong.value) return
    // one that was taken out may still hold its place
    const rows = [...(body()?.querySelectorAll<HTMLElement>(':scope > tr:not([aria-hidden], [inert])') ?? [])]
    const [from, to] = range.value
    const first = starts.value[from]!
    // it is not shown, or still without its cells
    if (!rows[0]?.offsetHeight || rows.length !== starts.value[to]! - first) return
    const isFirst = !heights.length
    const edge = (at: number) => rows[at]?.getBoundingClientRect().top ?? rows.at(-1)!.getBoundingClientRect().bottom
    for (let block = from; block < to; block++)
      heights[block] = edge(starts.value[block + 1]! - first) - edge(starts.value[block]! - first)
    if (isFirst) rowHeight.value = heightOf(from, to) / rows.length

    let top = edge(0) - heightOf(0, from)
    let [begin, end] = [0, 0]
    for (let block = 0; block < last(); block++) {
      if (top < -AROUND) begin = block
      if (top < innerHeight + AROUND) end = block + 1
      top += blockHeight(block)
    }
    // a box that holds what nobody understands stays, or the next save would not know of it
    rows.forEach((row, at) => {
      if (!row.querySelector('[aria-invalid=true]')) return
      const block = starts.value.findLastIndex(start => start <= first + at)
      begin = Math.min(begin, block)
      end = Math.max(end, block + 1)
    })
    // a block more than needed costs less than to draw all of them again
    if (begin < from || end > to || end - begin < to - from - 1) drawn.value = [begin, Math.max(end, begin + 1)]
  }

  watch(all, () => {
    heights = []
    void nextTick(look)
  })
  onMounted(() => {
    // whichever part of the page scrolls
    addEventListener('scroll', look, { capture: true, passive: true })
    addEventListener('resize', look)
    look()
  })
  onUnmounted(() => {
    removeEventListener('scroll', look, { capture: true })
    removeEventListener('resize', look)
  })

  return reactive({
    look,
    rows: computed(() =>
      isLong.value ? all().slice(starts.value[range.value[0]], starts.value[range.value[1]]) : [...all()]
    ),
    above: computed(() => (isLong.value ? heightOf(0, range.value[0]) : 0)),
    below: computed(() => (isLong.value ? heightOf(range.value[1], last()) : 0))
  })
}
