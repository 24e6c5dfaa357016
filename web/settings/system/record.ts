import type { SystemParameters } from '../../../contract'
import { groups, parametersOf, type Parameter } from './parameters'

/*
 * The record holds its switches in several writings and some values as numbers, others as text. What is typed has one
 * form for each kind of parameter; whatever nobody touched goes back as it came.
 */

type Value = SystemParameters[keyof SystemParameters]
/** What is typed, by the parameter's name. A pair is two boxes. */
export type Typed = Record<string, Value | undefined | boolean[]>

const isOn = (value: Value | undefined) => value === true || value === 1 || value === '1'
const number = (on: unknown) => (on ? 1 : 0)

/** The two boxes of a text like "0,1". */
const pairIn = (value: Value | undefined) => ['0', '1'].map(flag => String(value ?? '').includes(flag))
const pairText = (boxes: boolean[]) => ['0', '1'].filter((_, flag) => boxes[flag]).join(',')

function shown({ kind }: Parameter, value: Value | undefined): Typed[string] {
  if (kind === 'switch' || kind === 'either') return isOn(value)
  if (kind === 'pair') return pairIn(value)
  if (kind === 'number') return typeof value === 'string' && value.trim() ? Number(value) : value
  return String(value ?? '')
}

export const parametersTyped = (parameters: readonly Parameter[], record: SystemParameters): Typed =>
  Object.fromEntries(parameters.map(parameter => [parameter.name, shown(parameter, record[parameter.name])]))

/** Every switch of the page, and two that have no box. */
const known: Parameter[] = [
  ...groups.flatMap(parametersOf),
  { name: 'BirthdaySms', label: '', kind: 'switch' },
  { name: 'CoupEndTimeRemindType', label: '', kind: 'pair' }
]

/** The whole record, with what was typed in one of its dialogs. */
export function parametersToSave(typed: Typed, record: SystemParameters): SystemParameters {
  const saved: Record<string, Value | undefined> = Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name, typeof value === 'boolean' ? number(value) : value])
  )
  for (const parameter of known) {
    const { name, kind } = parameter
    const stored = record[name]
    const value = name in typed ? typed[name] : shown(parameter, stored)
    if (kind === 'switch' || kind === 'either') saved[name] = number(value)
    else if (Array.isArray(value)) {
      saved[name] = pairText(value)
      value.forEach((on, flag) => (saved[`${name}${flag + 1}`] = number(on)))
    } else if (kind === 'number') saved[name] = String(value) === String(stored) ? stored : (value as Value)
    else if (value !== String(stored ?? '')) saved[name] = String(value).trim()
    else if (kind === 'precision' && stored != null) saved[name] = String(stored)
  }
  return saved as SystemParameters
}
