export type Gap = '..' | '...'

/** The pages that a pager names: the first, those around the current one and the last, with marks between them. */
export function pageList(current: number, count: number, lastGap: Gap): (number | Gap)[] {
  let start = Math.max(1, current - 2)
  let end = start + 4
  if (end > count) {
    start = Math.max(1, start - (end - count))
    end = count
  }
  const pages: (number | Gap)[] = [1]
  if (start > 1) pages.push('...')
  for (let page = Math.max(2, start); page <= end; page++) pages.push(page)
  if (end < count) pages.push(lastGap, count)
  return pages
}
