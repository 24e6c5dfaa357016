import { pageOf, type RowOf } from '../shared/list/pageOf'

/** All rows of a list, however few of them the server gives at once. */
export async function everyRow<Result>(load: (page: number, rows: number) => Promise<Result>) {
  const all: RowOf<Result>[] = []
  let size = 1000
  for (let page = 1; ; page++) {
    const { rows, total } = pageOf(await load(page, size)) ?? { rows: [], total: 0 }
    all.push(...rows)
    if (!rows.length || all.length >= total) return all
    // the pages that follow are counted in what it gives
    if (page === 1) size = rows.length
  }
}
