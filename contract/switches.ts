/** A record of the settings as the server sends it: its switches are the texts "True" and "False". */
export type Sent<Shape> = { [Field in keyof Shape]: Shape[Field] extends boolean ? 'True' | 'False' : Shape[Field] }

const replaced = (record: object, texts: Map<unknown, unknown>) =>
  Object.fromEntries(Object.entries(record).map(([field, value]) => [field, texts.get(value) ?? value]))

export const sent = <Shape extends object>(record: Shape) =>
  replaced(
    record,
    new Map<unknown, unknown>([
      [true, 'True'],
      [false, 'False']
    ])
  ) as Sent<Shape>

/** Whatever else stands in a switch stays, and goes back as it came. */
export const received = <Shape extends object>(record: Sent<Shape>) =>
  replaced(
    record,
    new Map<unknown, unknown>([
      ['True', true],
      ['False', false]
    ])
  ) as Shape
