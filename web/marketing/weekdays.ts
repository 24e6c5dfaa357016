/** Monday, the first day, to Sunday, the seventh. */
export const weekdayNames = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

export const weekdayText = (days: readonly number[]) =>
  days.map(day => weekdayNames[day - 1] ?? '').join(',') || '未设置'

/** How the boxes stand, as activities are saved with it. */
export const boxStates = (days: readonly number[]) => ({
  checkAll: days.length === 7,
  isIndeterminate: days.length > 0 && days.length < 7
})
