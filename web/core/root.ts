import { reactive } from 'vue'
import type { PermissionTree, StaffRecord } from '../../contract'

/** The few values that all screens share while the page lives. */
export const root = reactive({
  PermissionArray: [] as PermissionTree,
  /** The report range: days, years and months. The main frame sets the defaults, the range pickers the rest. */
  sdt: '',
  edt: '',
  syear: '',
  eyear: '',
  smonth: '',
  emonth: '',
  stafflist: [] as StaffRecord[],
  goodsclasslist: [] as { Id: number; ClassName: string }[]
})
