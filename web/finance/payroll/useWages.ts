import { computed, shallowRef, toRaw, type ComputedRef } from 'vue'
import type { Answer, Salaries, SalaryRow } from '../../../contract'
import { ofThisLogin, type DoneBy } from '../../core/accepted'
import { post } from '../../core/requests'
import { useForm } from '../../shared/form/useForm'
import { sendChanged } from '../sendChanged'
import { deductions, earnings, money, withCommission } from '../sums'
import { changedWages, salariesOf, salaryRefusal, typedWages, type TypedWages } from './wages'

/** The wages of one month, or of several together, which have no records to change. */
export function useWages(
  ask: () => Promise<Answer<'Salary/GetSalaryListForMonth'>>,
  { name, success, doneBy }: { name: string; success: string; doneBy: DoneBy }
) {
  // commissions grow with every checkout: that is no change by somebody else
  const read = shallowRef<Salaries>({ salary: [], commission: [] })
  const form = useForm({
    onPage: name,
    load: () => salariesOf(ofThisLogin(ask())),
    typed(salaries) {
      // never an answer that a newer one has overtaken
      read.value = salaries
      return Object.fromEntries(salaries.salary.flatMap(row => (row.Id ? [[row.Id, typedWages(row)]] : [])))
    },
    told([id, field], amount, { salary }) {
      const row = salary.find(({ Id }) => String(Id) === id)
      const label = [...earnings, ...deductions].find(([known]) => known === field)?.[1]
      return row && label && `${row.MasterName} ${label}${money(amount)}元`
    },
    save(typed, { salary }) {
      const _list = changedWages(salary, typed)
      return {
        send: () => sendChanged(_list, ask => post('Salary/UpdateSalaryList', ask)),
        success,
        doneBy,
        refused: (answer: Answer<'Salary/UpdateSalaryList'>) => salaryRefusal(answer, '保存失败', doneBy)
      }
    },
    then: (): void => void form.load()
  })

  const rows = computed(() => withCommission(read.value.salary, read.value.commission, 'MasterID'))
  const asTyped = new WeakMap<WageRow, ComputedRef<TypedRow>>()
  /** A row as it is typed. The cells that ask for it follow each key, not the whole table. */
  function typedRow(row: WageRow): TypedRow {
    const own = toRaw(row)
    const typed = asTyped.get(own) ?? computed(() => ({ ...own, ...form.typed?.[own.Id ?? 0] }))
    asTyped.set(own, typed)
    return typed.value
  }
  const typedRows = computed(() => rows.value.map(typedRow))
  const changes = () => (form.typed ? changedWages(read.value.salary, form.typed) : [])
  return { form, rows, typedRow, typedRows, changes }
}

export type WageRow = SalaryRow & { Commission: number }
/** With the columns that have no field of their own. */
export type ShownWages = WageRow & { standard?: never; earned?: never; off?: never; net?: never }
export type TypedRow = Omit<WageRow, keyof TypedWages> & TypedWages
