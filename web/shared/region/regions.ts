/** A province with its cities, a city with its districts; a district ends the row. */
export type Region = {
  /** The name, which is also what is stored. */
  value: string
  label: string
  children?: Region[]
}

/** The country by the names of its regions, fetched when somebody first needs it. */
export const loadRegions = async (): Promise<Region[]> => (await import('element-china-area-data')).pcaTextArr

/** What lies in the region that these names lead to: nothing below an unknown one. */
export const regionsIn = (regions: Region[], ...names: string[]): Region[] =>
  names.reduce((list, name) => list.find(({ value }) => value === name)?.children ?? [], regions)

/** The districts whose whole name ("浙江省-杭州市-西湖区") holds this text. */
export const regionsNamed = (regions: Region[], text: string, above: string[] = []): string[][] =>
  regions.flatMap(({ value, children }) => {
    const names = [...above, value]
    if (children) return regionsNamed(children, text, names)
    return names.join('-').includes(text) ? [names] : []
  })
