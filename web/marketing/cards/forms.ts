/** What is typed for a new card of hours. It stays as it is while the page is open. */
export const newDuration = () => ({
  name: '',
  listPrice: '',
  price: '',
  validity: '相对时间',
  days: '',
  first: '',
  last: '',
  kind: '时长',
  mostHours: '',
  hoursADay: '',
  times: '',
  countTimes: '',
  countTimesADay: '',
  dates: '全部日期可用',
  weekdays: [] as number[],
  periods: [1, 2].map(id => ({ id, name: '', first: '', last: '' })),
  from: '',
  until: '',
  purchases: '不限制购买数量',
  mostCards: '',
  pauses: '不限制次数',
  mostPauses: '',
  /** The places of the ticked rooms. */
  rooms: [] as number[],
  about: ''
})
export type TypedDuration = ReturnType<typeof newDuration>

export const newCount = () => ({ type: '普通次卡', name: '', price: '', last: '', order: '999' })
export type TypedCount = ReturnType<typeof newCount>
