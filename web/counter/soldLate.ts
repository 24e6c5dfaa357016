import { shallowRef } from 'vue'

/** What was paid for last, by its `PaidFor` key, when somebody had already gone back to its basket. */
export const soldLate = shallowRef<string>()
