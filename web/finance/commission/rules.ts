import type {
  CommissionValueKind,
  Envelope,
  OrderCommissionScope,
  PageRows,
  RoleCommissionRule
} from '../../../contract'
import { resultOf } from '../../core/accepted'
import { shownText } from '../../core/text'
import { inRows } from '../../shared/list/inRows'
import type { Line, LineChanges, Stored, StoredLine } from './lines'

/** A rule as the editor shows it. */
export interface Rule {
  Name: string
  /** One role, or some of the staff. */
  who: number[]
  scope: OrderCommissionScope
  stored: Stored
}

/** A rule in the editor, and how it is saved. */
export interface Opened {
  rule: Rule
  save: (rule: Rule, changes: LineChanges) => Promise<Envelope<null>>
}

/** The endpoints of a rule, and how its record and its lines are written there. */
interface Wire<Model, Told extends Model, Kept, Sent> {
  read: (ask: { Id: number }) => Promise<Envelope<{ d1: Told; d2?: Kept[] | null }>>
  add: (ask: { model: Model; _list: Sent[] }) => Promise<Envelope<null>>
  update: (ask: {
    model: Told
    _list: Sent[]
    _uplist: (Sent & { Id: number })[]
    delid: string
  }) => Promise<Envelope<null>>
  head: (told: Told) => Pick<Rule, 'who' | 'scope'>
  model: (rule: Rule) => Model
  line: (kept: Kept) => StoredLine
  sent: (line: Line) => Sent
}

export const opener =
  <Model extends { Name: string }, Told extends Model, Kept, Sent>(wire: Wire<Model, Told, Kept, Sent>) =>
  async (Id?: number): Promise<Opened> => {
    const { read, add, update, head, model, line, sent } = wire
    if (!Id)
      return {
        rule: { Name: '', who: [], scope: 0, stored: {} },
        save: (rule, { added }) => add({ model: model(rule), _list: added.map(sent) })
      }
    const { d1, d2 } = await resultOf(read({ Id }))
    return {
      rule: {
        Name: shownText(d1.Name),
        ...head(d1),
        stored: Object.fromEntries((d2 ?? []).map(line).map(stored => [stored.of, stored]))
      },
      save: (rule, { added, changed, delid }) =>
        update({
          model: { ...d1, ...model(rule) },
          _list: added.map(sent),
          _uplist: changed.map(stored => ({ ...sent(stored), Id: stored.Id })),
          delid
        })
    }
  }

/** Of rules for one role. */
export const forRole = {
  head: ({ MasterRoleId }: RoleCommissionRule) => ({ who: [Number(MasterRoleId)], scope: 0 as const }),
  model: ({ Name, who: [MasterRoleId = 0] }: Rule) => ({ Name: Name.trim(), MasterRoleId })
}

interface Worth {
  ProductCommissionRuleType: CommissionValueKind
  ProductCommissionRuleValue: number | string
  CommissionsId: number
}
export const worth = ({ kind, value, CommissionsId }: Line): Worth => ({
  ProductCommissionRuleValue: value,
  ProductCommissionRuleType: kind,
  CommissionsId
})
export const fromWorth = ({ ProductCommissionRuleType, ProductCommissionRuleValue, CommissionsId }: Worth) => ({
  kind: Number(ProductCommissionRuleType) as CommissionValueKind,
  value: Number(ProductCommissionRuleValue),
  price: 0,
  CommissionsId
})

/** What a line can be about. */
export interface Subject {
  Id: number
  group: string
  name: string
  price?: number
}

/** A page of goods, rooms or staff, in the words of the editor. */
export const subjects = <Row extends { Id: number }>(
  request: Promise<Envelope<PageRows<Row>>>,
  read: (row: Row) => Omit<Subject, 'Id'>
): Promise<Envelope<PageRows<Subject>>> => inRows(request, row => ({ Id: row.Id, ...read(row) }))
