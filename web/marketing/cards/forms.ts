type Figure = number | ''
const noFigure = '' as Figure

/** What is typed for a new card of hours. It stays as it is while the page is open. */
export const newDuration = () => ({
  name: '',
  listPrice: noFigure,
  price: noFigure,
  validity: '相对时间',
  days: noFigure,
  first: '',
  last: '',
  kind: '时长',
  mostHours: noFigure,
  hoursADay: noFigure,
  times: noFigure,
  countTimes: noFigure,
  countTimesADay: noFigure,
  dates: '全部日期可用',
  weekdays: [] as number[],
  periods: [1, 2].map(id => ({ id, name: '', first: '', last: '' })),
  from: '',
  until: '',
  purchases: '不限制购买数量',
  mostCards: noFigure,
  pauses: '不限制次数',
  mostPauses: noFigure,
  /** The places of the ticked rooms. */
  rooms: [] as number[],
  about: ''
})
export type TypedDuration = ReturnType<typeof newDuration>

export const newCount = () => ({ type: '普通次卡', name: '', price: noFigure, last: noFigure, order: 999 as Figure })
export type TypedCount = ReturnType<typeof newCount>
