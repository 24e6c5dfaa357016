/** A stored value as a box for text shows it: nothing where nothing is stored. Some servers write digits as a number. */
export const shownText = (stored: unknown) => String(stored ?? '')

/** Drops punctuation and blanks; "%", "+" and "_" stay. */
export const trimSpecial = (text: string) =>
  text.replace(/[`~!@#$^\-&*()=|{}':;,\\[\].<>/?"！￥…（）—【】；：？\s]/g, '')

/** Drops every punctuation mark and blank. */
export const plainText = (text: string) =>
  text.replace(/[`~!@#$%^&*()_\-+=<>?:"{}|,./;'\\[\]·！￥…（）—《》？：“”【】、；‘’，。\s]/g, '')

/** Four random hexadecimal digits. */
const fourDigits = () =>
  Math.floor(Math.random() * 0x10000)
    .toString(16)
    .padStart(4, '0')

/** A name that nothing else has. */
export const newName = () =>
  `${fourDigits()}${fourDigits()}-${fourDigits()}-${fourDigits()}-${fourDigits()}-${fourDigits()}${fourDigits()}${fourDigits()}`

/** Sorts pairs in place by their second element, largest first. */
export const largestFirst = <Pair extends readonly [unknown, unknown, ...unknown[]]>(pairs: Pair[]) =>
  pairs.sort((one, other) => Number(other[1]) - Number(one[1]))

/** The texts among these fields without the blanks around them, for when they are sent. */
export const trimmed = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value])
  ) as Fields
