/** A whole hour as a text: "7点", or "次日7点" on the next day; a blank may stand before "点". */
export type HourMark = string

/** 0 to 23, and 24 more on the next day. */
export const hourOf = (mark: HourMark) =>
  parseInt(String(mark).replace('次日', '')) + (String(mark)[0] === '次' ? 24 : 0)

export const hourMark = (hour: number): HourMark => (hour < 24 ? `${hour} 点` : `次日${hour - 24} 点`)

/** Those of a day and of the next one. */
export const hourMarks = Array.from({ length: 48 }, (_, hour) => hourMark(hour))
