/** The price of goods for each member level, as a text inside a field: "level:price,level:price". */
interface LevelPrice {
  /** Id of the level. */
  level: number | string
  /** As it was typed. */
  price: number | string
}

export const readLevelPrices = (text: string | null | undefined): LevelPrice[] =>
  (text || '')
    .split(',')
    .filter(Boolean)
    .map(pair => {
      const [level = '', price = ''] = pair.split(':')
      return { level, price }
    })

/** Levels without a price above 0 are left out. */
export const writeLevelPrices = (prices: readonly LevelPrice[]) =>
  prices
    .filter(({ price }) => Number(price) > 0)
    .map(({ level, price }) => `${level}:${String(price).trim()}`)
    .join(',')
