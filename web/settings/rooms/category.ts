/*
 * Carries a room category from the server into its form and back. Reading brings the category
 * together with the billing rules, since the form offers them and saving looks up a rule's name
 * among them. The form holds real numbers where the record has a comma-separated text, and what it
 * doesn't show is kept from the record. A new category has the number 0, which decides whether
 * first rooms are offered and whether a rule's name is sent.
 */
import { received, type CategoryRecord, type RoomKind } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { withNumbers } from '../../core/inForm'
import { post } from '../../core/requests'
import { shownText } from '../../core/text'

export const kindWord = (kind: RoomKind) => (kind === 2 ? '散座' : '包间')

/** The rights on the categories of a kind: to make and change them, and to delete them. */
export const rights = {
  2: { change: '新增/修改散座', remove: '删除散座' },
  3: { change: '新增/修改包间', remove: '删除包间' }
} as const

export interface StoredCategory {
  category: CategoryRecord
  /** The billing rules to choose from. */
  rules: { Id: number; name: string }[]
}

const newCategory = (roomtype: RoomKind): CategoryRecord => ({
  Id: 0,
  name: '',
  roomtype,
  default_billing_type: 0,
  other_billings: '',
  immed_pay: false,
  min_phrase_money: 0,
  max_phrase_money: 0,
  CompId: 0,
  ShopId: 0,
  sortindex: 0
})

/** Reads a category with the rules that it may name; without a number a new one. */
export async function readCategory(kind: RoomKind, id?: number): Promise<StoredCategory> {
  // Both are asked for at the same time, and if either fails the whole reading fails. Without an
  // id no category is requested.
  const [rules, category] = await Promise.all([
    resultOf(post('Setting/GetDetailBillingRule', {})),
    id ? resultOf(post('Setting/GetCateRoom', { id })).then(({ data }) => received(data)) : newCategory(kind)
  ])
  // `roomtype` is made a number because kinds are compared with ===; if it is missing or 0, the
  // kind that was asked for stands in.
  return {
    rules: rules.map(rule => withNumbers(rule, ['Id'])),
    category: { ...category, name: shownText(category.name), roomtype: (Number(category.roomtype) || kind) as RoomKind }
  }
}

export const ruleName = (rules: StoredCategory['rules'], id: number) =>
  rules.find(({ Id }) => Id === Number(id))?.name ?? ''

export interface NewRoom {
  roomname: string
  peoples: number | ''
}

interface TypedCategory {
  name: string
  /** 0: none is chosen. */
  default_billing_type: number
  other_billings: number[]
  /** The first rooms of a new category. */
  rooms: NewRoom[]
}

export const newRoom = (): NewRoom => ({ roomname: '', peoples: 4 })

/**
 * Empty parts go before the numbers are made: ''.split(',') gives [''], which would become a rule
 * 0. So '3,5' gives [3, 5] and '' gives []. The one room row offered to a new category has no name
 * yet, and is left out on saving if it stays so.
 */
export const categoryTyped = ({ category }: StoredCategory): TypedCategory => ({
  name: category.name,
  default_billing_type: Number(category.default_billing_type),
  other_billings: shownText(category.other_billings).split(',').filter(Boolean).map(Number),
  rooms: category.Id ? [] : [newRoom()]
})

/**
 * The first fault found is the one told; `word` must be the word that the form's label begins
 * with, as the box is named by it.
 */
export function categoryFault({ name, default_billing_type }: TypedCategory, word: string) {
  if (!name.trim()) return { box: `${word}分类名称`, text: '分类名称不能为空！' }
  if (!default_billing_type) return { box: '默认计费规则', text: '请选择默认计费规则！' }
}

/**
 * The typed fields come after the record to replace its own. For a new category `category.Id` is
 * 0, and spreading 0 adds nothing, so no rule name is sent.
 */
export const categoryToSave = (typed: TypedCategory, { category, rules }: StoredCategory): CategoryRecord => ({
  ...category,
  name: typed.name,
  default_billing_type: typed.default_billing_type,
  ...(category.Id && { default_billing_typename: ruleName(rules, typed.default_billing_type) }),
  other_billings: typed.other_billings.join(',')
})

/** Rows without a name are left out. */
export const roomsToSave = (rooms: NewRoom[], category_id: number) =>
  rooms
    .filter(({ roomname }) => roomname)
    .map(({ roomname, peoples }) => ({ id: 0 as const, name: roomname, peoples, category_id, state: 0 as const }))
