/**
 * What a box holds: amounts, prices and pay, which may be larger, what one unit costs, a factor of a price (0.85), pieces,
 * per cent, digits that are no number, a telephone with its hyphens.
 */
export type FigureKind = 'money' | 'price' | 'cost' | 'factor' | 'whole' | 'percent' | 'code' | 'telephone'

/** Its value is the text. */
export const isTextKind = (kind?: FigureKind) => kind === 'code' || kind === 'telephone'

interface FigureRule {
  kind: FigureKind
  /** None: a point is refused once the box is left. */
  decimals: number
  /** The longest text: a longer code ends there, a longer figure is refused. */
  longest: number
  /** A larger value becomes this one. */
  most: number
  /** Digits stand in groups of so many, as on a bank card; the value is that text. */
  groups?: number
}

const rules: Record<FigureKind, Omit<FigureRule, 'kind'>> = {
  money: { decimals: 2, longest: 9, most: Infinity },
  price: { decimals: 2, longest: 11, most: Infinity },
  cost: { decimals: 4, longest: 12, most: Infinity },
  factor: { decimals: 2, longest: 4, most: 1 },
  whole: { decimals: 0, longest: 9, most: Infinity },
  percent: { decimals: 0, longest: 6, most: 100 },
  code: { decimals: 0, longest: Infinity, most: Infinity },
  telephone: { decimals: 0, longest: Infinity, most: Infinity }
}

export function ruleOf(kind: FigureKind, own: Partial<FigureRule> = {}): FigureRule {
  const given = Object.entries(own).filter(([, value]) => value !== undefined)
  return { kind, ...rules[kind], ...(Object.fromEntries(given) as Partial<FigureRule>) }
}

/** What belongs here of a text, as it was meant: an input method for Chinese writes them in its own way. */
function meant(text: string, { kind }: FigureRule) {
  const plain = text
    .replace(/[０-９]/g, digit => String.fromCharCode(digit.charCodeAt(0) - 0xfee0))
    .replace(/[。．｡]/g, '.')
  if (kind === 'telephone') return plain.replace(/\s/g, '')
  if (kind === 'code') return plain.replace(/\D/g, '')
  // a minus stays in sight, to be refused: without it -5 would be 5
  return plain
    .replace(/[−－]/g, '-')
    .replace(/[^\d.-]/g, '')
    .replace(/(?!^)-/g, '')
}

/** A whole text that came at once. Cut in its length, an amount would be another one: it stays in sight, to be refused. */
function cleanFigure(text: string, rule: FigureRule) {
  const { kind, decimals, longest } = rule
  if (isTextKind(kind)) return meant(text, rule).slice(0, longest)
  const [whole = '', ...parts] = meant(text, rule).split('.')
  if (!parts.length) return whole
  // so does what follows the point of a whole number
  return `${whole}.${parts.join('').slice(0, decimals || undefined)}`
}

/** A text with its mark, or with its cursor where both ends are one. */
export interface Marked {
  text: string
  start: number
  end: number
}

/** What comes of a key or of something pasted; undefined where it changes nothing. */
function insertFigure({ text, start, end }: Marked, piece: string, rule: FigureRule): Marked | undefined {
  const added = meant(piece, rule)
  if (!added) return undefined
  const whole = text.slice(0, start) + added + text.slice(end)
  const clean = cleanFigure(whole, rule)
  // a key never pushes out what stands behind it
  if (clean !== whole && added.length === 1) return undefined
  const at = Math.min(start + added.length, clean.length)
  return { text: clean, start: at, end: at }
}

function changed(before: Marked | undefined, now: Marked, rule: FigureRule): Marked {
  const head = before?.text.slice(0, before.start) ?? ''
  const tail = before?.text.slice(before.end) ?? ''
  const { text, start } = now
  const piece = text.startsWith(head) && text.endsWith(tail) ? text.slice(head.length, text.length - tail.length) : ''
  if (before && piece) return insertFigure(before, piece, rule) ?? before
  return { text: cleanFigure(text, rule), start, end: start }
}

const bare = (text: string) => text.replaceAll(' ', '')

const withoutBlanks = ({ text, start, end }: Marked): Marked => ({
  text: bare(text),
  start: bare(text.slice(0, start)).length,
  end: bare(text.slice(0, end)).length
})

function inGroups({ text, start, end }: Marked, size: number): Marked {
  const at = (digits: number) => digits + Math.floor(Math.max(0, digits - 1) / size)
  return { text: text.replace(new RegExp(`\\d{${size}}(?=\\d)`, 'g'), '$& '), start: at(start), end: at(end) }
}

/** What a box holds after a change that has made this of it. */
export function changedFigure(before: Marked | undefined, now: Marked, rule: FigureRule): Marked {
  if (!rule.groups) return changed(before, now, rule)
  const plain = withoutBlanks(now)
  // the key that takes back a blank means the digit behind which it stands
  if (before && now.text.length < before.text.length && plain.text === bare(before.text)) {
    const at = Math.max(0, plain.start - 1)
    return inGroups({ text: plain.text.slice(0, at) + plain.text.slice(at + 1), start: at, end: at }, rule.groups)
  }
  return inGroups(changed(before && withoutBlanks(before), plain, rule), rule.groups)
}

/** Where there is a largest value, a longer text stands for that. */
export const isTooLong = (text: string, { kind, longest, most }: FigureRule) =>
  !isTextKind(kind) && most === Infinity && text.length > longest

/** What a text stands for: '' for nothing, undefined where it is none of what is asked. */
export function readFigure(text: string, rule: FigureRule): number | string | undefined {
  const { kind, decimals, most } = rule
  if (isTextKind(kind)) return text
  if (text.startsWith('-') || isTooLong(text, rule)) return undefined
  if (!/\d/.test(text)) return ''
  const value = Number(text)
  // "8.5" for 0.85: cut to 1 it would be no discount at all
  if (kind === 'factor' && value > most) return undefined
  return decimals || Number.isInteger(value) ? Math.min(value, most) : undefined
}

/** Why a text that stands for nothing is refused. */
export function figureFault(text: string, rule: FigureRule) {
  const { kind, longest } = rule
  if (text.startsWith('-')) return `“${text}”是负数，请重新填写`
  if (isTooLong(text, rule)) return `“${text}”太长，最多${longest}个字符，请重新填写`
  return kind === 'factor' ? `“${text}”不是折扣，八五折请填写0.85` : `“${text}”不是整数，请重新填写`
}

/** How a value stands in a box that nobody is typing into. */
export function showFigure(value: number | string | null | undefined, { decimals }: FigureRule) {
  if (typeof value !== 'number') return value ?? ''
  return isNaN(value) ? '' : String(Number(value.toFixed(decimals || 4)))
}
