import { computed, shallowRef } from 'vue'
import type { Answer, Salaries } from '../../../contract'
import { post } from '../../core/requests'
import { useForm } from '../../shared/form/useForm'
import { withCommission } from '../sums'
import { changedWages, salariesOf, salaryRefusal, typedWages } from './wages'

/** The wages of one month, or of several together, which have no records to change. */
export function useWages(
  ask: () => Promise<Answer<'Salary/GetSalaryListForMonth'>>,
  { success, isSaved = () => true }: { success: string; isSaved?: (result: unknown) => boolean }
) {
  // commissions grow with every checkout: that is no change by somebody else
  const read = shallowRef<Salaries>({ salary: [], commission: [] })
  const form = useForm({
    load: async () => (read.value = await salariesOf(ask())),
    typed: ({ salary }) => Object.fromEntries(salary.flatMap(row => (row.Id ? [[row.Id, typedWages(row)]] : []))),
    save(typed, { salary }) {
      const _list = changedWages(salary, typed)
      return {
        // an earlier save may have lost its answer, and left nothing to do
        send: () => (_list.length ? post('Salary/UpdateSalaryList', { _list }) : Promise.resolve(nothingLeft)),
        success,
        refused: (answer: Answer<'Salary/UpdateSalaryList'>) =>
          salaryRefusal(answer, '保存失败') ?? (isSaved(answer.result) ? undefined : '保存失败')
      }
    },
    then: (): Promise<void> => form.load()
  })

  /** The rows as they are typed, with what was earned beside them. */
  const rows = computed(() => {
    const { salary, commission } = read.value
    return withCommission(salary, commission, 'MasterID').map(row => ({ ...row, ...form.typed?.[row.Id ?? 0] }))
  })
  const changes = () => (form.typed ? changedWages(read.value.salary, form.typed) : [])
  /** Puts back what the records hold. */
  function undo() {
    for (const row of read.value.salary) if (row.Id) Object.assign(form.typed![row.Id]!, typedWages(row))
  }
  return { form, rows, changes, undo }
}

const nothingLeft: Answer<'Salary/UpdateSalaryList'> = { code: '1', result: 1 }
export type WageRow = ReturnType<typeof useWages>['rows']['value'][number]
