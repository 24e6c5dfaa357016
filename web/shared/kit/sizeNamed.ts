import type { FunctionDirective } from 'vue'

/** The kit gives the box for the size of a page no name. */
export const vSizeNamed: FunctionDirective<HTMLElement> = element =>
  element.querySelector('.el-pagination__sizes input')?.setAttribute('aria-label', '每页条数')
