/** What is wrong in a form, and the box that has to be put right. */
export interface WrongBox {
  text: string
  /** Its label, or what it is called where it has none. */
  box: string
  /** Which of them, where each row has one: from 0. */
  row?: number
}

/** A text alone where no single box is meant. */
export type Wrong = string | WrongBox

export const textOf = (wrong?: Wrong) => (typeof wrong === 'object' ? wrong.text : wrong)
