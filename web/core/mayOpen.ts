import type { RouteLocationRaw } from 'vue-router'
import { granted } from './permission'
import { rightAt } from './router'

/** Whether the operator may see the page of this address. For whoever may not, nothing leads there. */
export const mayOpen = (to: RouteLocationRaw, may = granted) => may(rightAt(to))
