import type { Envelope } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { ranked } from '../../shared/report/ranking'
import { shopReports, type StockReports } from '../../shared/stock/statistics/reports'

interface Stock {
  initqty: number
  leftqty: number
}

/** On these pages a stock that fell below 0 counts as none. */
const noneBelow0 = <Row extends Stock>(rows?: readonly Row[] | null): Row[] =>
  (rows ?? []).map(row => ({ ...row, initqty: Math.max(0, row.initqty), leftqty: Math.max(0, row.leftqty) }))

async function read<Rows extends { realdata: Stock[]; detaildata?: Stock[] }>(
  asked: Promise<Envelope<Rows>>,
  isRanking = false
): Promise<Envelope<Rows>> {
  const result = (await resultOf(asked, 'status')) as Rows | null
  const rows = noneBelow0(result?.realdata)
  return {
    code: '1',
    result: (result && {
      ...result,
      realdata: isRanking ? ranked(rows, 'leftqty') : rows,
      ...(result.detaildata && { detaildata: noneBelow0(result.detaildata) })
    }) as Rows
  }
}

/** The reports on the shop's stock; what came in or went out is ranked by what is left of it. */
export const stockReports: StockReports = {
  stock: ask => read(shopReports.stock(ask)),
  stockDetails: ask => read(shopReports.stockDetails(ask)),
  in: ask => read(shopReports.in(ask), true),
  inDetails: ask => read(shopReports.inDetails(ask)),
  out: ask => read(shopReports.out(ask), true),
  outDetails: ask => read(shopReports.outDetails(ask))
}
