/*
 * Turns one answer about the cloud warehouse into three groups of cards. The first row of each of
 * its two tables supplies nearly all the figures, and every value passes through one formatter,
 * which also covers the time before an answer.
 */
import type { CloudFigures } from '../../../contract'
import { summed } from '../../core/money'
import { textOf } from '../../shared/list/columns'
import { rowsOf } from '../../shared/list/pageOf'
import type { Sum } from '../../shared/report/SumCards.vue'

/** The figures of the cloud warehouse as cards; before the first answer none is known. */
export function sumsOf(figures?: CloudFigures): Record<'money' | 'stock' | 'devices', Sum[]> {
  // An empty table leaves this undefined, hence the optional access below.
  const income = rowsOf(figures?.datas?.ds)[0]
  const rest = rowsOf(figures?.datas?.ds1)[0]
  // Several values become one sum: the spending card adds the same three amounts that its parts
  // list, while the income card shows the server's own total and doesn't add up its parts.
  const show = (form: 'money' | 'count', ...values: (number | null | undefined)[]) =>
    figures ? textOf(form, summed(...values)) : '--'
  const money = (label: string, value?: number) => ({ label, value: show('money', value), unit: '元' })
  return {
    money: [
      {
        ...money('线上收入', income?.qt),
        icon: 'scan',
        parts: [money('微信', income?.wx), money('支付宝', income?.zfb), money('其它', income?.bank)]
      },
      {
        label: '支出',
        value: show('money', rest?.yczc, rest?.sbzc, rest?.qbtx),
        unit: '元',
        icon: 'wallet',
        parts: [money('云仓支出', rest?.yczc), money('设备支出', rest?.sbzc), money('钱包提现', rest?.qbtx)]
      }
    ],
    stock: [
      { label: '库存数量', value: show('count', rest?.StockNum), icon: 'stock' },
      { label: '入库数量', value: show('count', rest?.stockin), icon: 'plus' },
      { label: '出库数量', value: show('count', rest?.stockout), icon: 'minus' }
    ],
    devices: [
      { label: '设备数量', value: show('count', figures?.devicenum), icon: 'scan' },
      { label: '在线场次', value: show('count', rest?.usecount), unit: '场', icon: 'calendar' },
      { label: '在线总时长', value: show('count', rest?.usetime), unit: '分钟', icon: 'clock' }
    ]
  }
}
