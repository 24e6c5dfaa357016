import { shallowReactive } from 'vue'
import type { ClassRecord, GoodsClass, Right } from '../../../../contract'
import { accepted } from '../../../core/accepted'
import { endingTogether, newest } from '../../../core/newest'
import { rowsOf } from '../../list/pageOf'
import type { Stockroom } from '../stockroom'

/** What the dialog is like in which a stockroom's classes are kept. */
export interface ClassesPlan {
  title: string
  /** Over the names. */
  heading: string
  rights?: Record<'add' | 'change' | 'remove', Right>
  /**
   * Names are checked before they are sent, new ones are typed below the table, and each step says how it ended. Else new
   * ones are lines of the table, and the server alone says what it refuses.
   */
  checks?: boolean
}

/** The shop's own. */
export const shopClasses: ClassesPlan = {
  title: '商品分类',
  heading: '商品类型名称',
  rights: { add: '添加分类', change: '编辑分类', remove: '删除分类' },
  checks: true
}

export const newClass = (): ClassRecord => ({
  Id: 0,
  ClassName: '',
  DisplayOrder: 0,
  d3: 0,
  IsOnline: 0,
  ParentList: '0',
  isgaijia: true,
  iszzdd: true,
  istbxsjg: true,
  MemberZk: ''
})

export interface Classes {
  /** With what they hold, for the keeper and for whatever goods are put into. */
  readonly records: readonly ClassRecord[]
  /** There are none: that is known, and not only not loaded. */
  readonly isEmpty: boolean
  /** For the lists that goods are picked from. */
  readonly choices: GoodsClass[]
  /** Once the first load has ended, whatever came of it. */
  readonly first: Promise<unknown>
  reload(): Promise<void>
}

/** The classes of a stockroom's goods, the same for all screens of a page. A failed load leaves them as they were. */
export function useClasses({ classes, classRecords }: Pick<Stockroom, 'classes' | 'classRecords'>): Classes {
  const load = newest(() => Promise.all([accepted(classRecords({})), accepted(classes({}))]))
  let end: (value?: unknown) => void
  const first = new Promise(resolve => (end = resolve))
  const state = shallowReactive({
    first,
    records: [] as readonly ClassRecord[],
    isEmpty: false,
    choices: [] as GoodsClass[],
    reload: endingTogether(async () => {
      const [records, choices] = await load()
      if (records) {
        state.records = rowsOf(records.result)
        state.isEmpty = !state.records.length
      }
      if (choices) state.choices = rowsOf(choices.result)
      end()
    })
  })
  void state.reload()
  return state
}
