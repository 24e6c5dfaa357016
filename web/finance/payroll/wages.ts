import type { Answer, Salaries, SalaryRow, WageFigures } from '../../../contract'
import { firstText, notDone, refusal, type Answered, type DoneBy } from '../../core/accepted'
import { RequestFailure } from '../../core/requests'
import { cents, wageFields } from '../sums'
import { tablesOf } from '../tables'

/** What is typed into the boxes of a row; an empty one counts 0. */
export type TypedWages = Record<keyof WageFigures, number | string>

export const typedWages = (row: TypedWages) =>
  Object.fromEntries(wageFields.map(field => [field, row[field]])) as TypedWages

/** The rows whose figures are no longer those of their records, whole and as numbers. */
export const changedWages = (salary: readonly SalaryRow[], typed: Record<number, TypedWages>) =>
  salary.flatMap(row => {
    const figures = row.Id ? typed[row.Id] : undefined
    if (!figures || wageFields.every(field => cents(figures[field]) === cents(row[field]))) return []
    const sent = Object.fromEntries(wageFields.map(field => [field, cents(figures[field]) / 100]))
    return [{ Id: row.Id!, ...(sent as unknown as WageFigures) }]
  })

/** Why the server shows or saves no wages: here its `message` comes first. */
export const salaryRefusal = (answer: Answered, otherwise: string, doneBy?: DoneBy) =>
  refusal(answer) === undefined
    ? notDone(answer, doneBy, otherwise)
    : (firstText(answer.message, answer.result) ?? otherwise)

export async function salariesOf(request: Promise<Answer<'Salary/GetSalaryListForMonth'>>) {
  const answer = await request
  const reason = salaryRefusal(answer, '仅经理和老板可以查看和调整薪资')
  if (reason !== undefined) throw new RequestFailure(200, { message: reason })
  return tablesOf<Salaries>(answer.result, 'salary', 'commission')
}
