import type { Json } from '../../contract'

/** Reads JSON that travels or is stored as text; unreadable or missing text gives the value for none. */
export function jsonText<Shape>(text: Json<Shape> | null | undefined, none: Shape): Shape {
  if (!text) return none
  try {
    return (JSON.parse(text) as Shape) ?? none
  } catch {
    return none
  }
}
