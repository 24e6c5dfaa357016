import type { ReportedMember } from '../../../contract'
import type { Column } from '../../shared/list/columns'

/** Whom a row is about. */
export const memberColumns: Column<ReportedMember>[] = [
  { field: 'vipname', label: '会员名' },
  { field: 'cardid', label: '会员卡号' },
  { field: 'mobile', label: '会员手机号', width: 112 },
  { field: 'levelname', label: '会员级别', width: 96 }
]
