export type SlipRow = (string | number)[]

/** A part of a slip; a dashed rule stands between two. It holds one kind of rows. */
export interface SlipSection {
  title?: string
  /** A label and its value, at the two ends of the line. */
  lines?: SlipRow[]
  /** Cells that are spread over the width. */
  columns?: SlipRow[]
  /** A name and its figures, which stand in columns; the first row names them. */
  table?: SlipRow[]
}
