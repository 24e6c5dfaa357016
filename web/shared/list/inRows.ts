import type { Envelope, PageRows } from '../../../contract'

/** A page whose rows take another form, some of them perhaps several. What nobody can read goes on as it came. */
export async function inRows<Row, Other>(
  request: Promise<Envelope<PageRows<Row>>>,
  translate: (row: Row) => Other | Other[]
): Promise<Envelope<PageRows<Other>>> {
  const answer = await request
  if (answer.code === '0' || !Array.isArray(answer.result?.rows)) return answer as Envelope<PageRows<Other>>
  return { ...answer, result: { ...answer.result, rows: answer.result.rows.flatMap(translate) } }
}
