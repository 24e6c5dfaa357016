import { lastingRecords } from '../../core/lasting'

export type { Lasting } from '../../core/lasting'

/** Money that was taken and not saved: every record of this database is some. */
export const {
  keep: keepLasting,
  drop: dropLasting,
  all: allLasting,
  one: oneLasting
} = lastingRecords('till', 'payments')
