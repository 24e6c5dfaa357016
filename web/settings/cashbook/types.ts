import type { CashbookType, CashbookTypeRow } from '../../../contract'
import { shownText } from '../../core/text'
import { emptyAsStored } from '../emptyFields'

/** What can be typed in a row. */
type TypedType = Pick<CashbookType, 'Name' | 'Sort' | 'Isable'>

/** A type with what is being typed over it, if anything is. */
export interface TypeRow {
  /** A new one has an id below 0, by which it is told from others until it comes with its own. */
  stored: CashbookType
  typed?: TypedType
  /** A new one that is on its way to the server. */
  isSent?: boolean
}

export const received = (rows: readonly CashbookTypeRow[] | null): CashbookType[] =>
  (rows ?? []).map(row => ({ ...row, Isable: row.Isable === 'true' }))

let last = 0
const newType = (Type: 0 | 1): CashbookType => ({
  Id: --last,
  Name: '',
  Isable: true,
  Type,
  Sort: 0,
  CompID: 0,
  ShopID: 0
})
export const isNew = ({ stored }: TypeRow) => stored.Id < 0

export const editing = (stored: CashbookType): TypeRow => {
  const { Name, Sort, Isable } = stored
  return { stored, typed: { Name, Sort, Isable } }
}

/** The list with a new row at its end, unless one waits there already to be typed and saved. */
export function withNewRow(rows: readonly TypeRow[], type: 0 | 1): readonly TypeRow[] {
  const end = rows.at(-1)
  return end && isNew(end) && !end.isSent ? rows : [...rows, editing(newType(type))]
}

/** The list as it is stored now. What is being typed in its rows stays, and so does a new row. */
export function refreshed(rows: readonly TypeRow[], stored: readonly CashbookType[]): TypeRow[] {
  // one that was saved while somebody went on typing has only its name yet
  const isOf =
    ({ Id, Name }: CashbookType) =>
    (row: TypeRow) =>
      row.stored.Id === Id || (isNew(row) && row.stored.Name !== '' && row.stored.Name === Name)
  return [
    ...stored.map(type => ({ stored: type, typed: rows.find(isOf(type))?.typed })),
    ...rows.filter(row => isNew(row) && !stored.some(type => isOf(type)(row)))
  ]
}

const nameOf = ({ stored, typed }: TypeRow) => shownText((typed ?? stored).Name).trim()

/** Why a row can't be saved, if so. Only names of its own list count. */
export function rowFault(row: TypeRow, rows: readonly TypeRow[]): string | undefined {
  const name = nameOf(row)
  if (!name) return '不能为空！'
  if (rows.some(other => other.stored !== row.stored && nameOf(other) === name)) return '名称不能重复'
}

export const toSave = ({ stored, typed }: TypeRow): CashbookType => ({
  ...stored,
  ...typed,
  Id: Math.max(0, stored.Id),
  ...emptyAsStored({ Name: nameOf({ stored, typed }), Sort: (typed ?? stored).Sort ?? '' }, stored)
})

/**
 * The list once a row was saved, as it stands until it is read again: whoever goes on with that row begins with what was
 * saved, and keeps what was typed since. Otherwise a new one goes, and comes with its number.
 */
export const withSaved = (rows: readonly TypeRow[], Id: number, saved: CashbookType): TypeRow[] =>
  rows.flatMap(row => {
    if (row.stored.Id !== Id) return [row]
    const isSame = JSON.stringify(toSave({ stored: saved, typed: row.typed })) === JSON.stringify(saved)
    return saved.Id || !isSame ? [{ stored: { ...saved, Id }, typed: isSame ? undefined : row.typed }] : []
  })
