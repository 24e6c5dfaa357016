import type { Right } from '../../contract'

/** The groups of the menu in their order, each with the pages that may be opened by themselves. */
const groups: { role: Right; pages: [path: string, role: Right][]; otherwise?: string }[] = [
  { role: '5:0', pages: [['/integral', '5:0:0']], otherwise: '/integral2' },
  { role: '5:1', pages: [['/msgComp', '5:1:1']], otherwise: '/msgHistory' },
  {
    role: '5:2',
    pages: [
      ['/couponList', '5:2:0'],
      ['/couponListmx', '5:2:1'],
      ['/couponDel', '5:2:3']
    ]
  },
  {
    role: '5:3',
    pages: [
      ['/rechargeActivity', '5:3:0'],
      ['/regActivity', '5:3:1'],
      ['/discountActivity', '5:3:2'],
      ['/consumptionActivity', '5:3:3']
    ]
  }
]

/** The page that the area opens with. The first group that is granted decides, even if none of its pages is. */
export function firstPage(granted: (role: Right) => boolean) {
  const group = groups.find(({ role }) => granted(role))
  return group?.pages.find(([, role]) => granted(role))?.[0] ?? group?.otherwise
}
