import { shallowRef, type Component } from 'vue'

interface Paper {
  title: string
  width?: number
  component: Component
  props: object
}

/** The receipt that the cashier sees and prints by hand, where the shop does not print silently. */
export const onScreen = shallowRef<Paper & { key: symbol }>()

export function showPaper(paper: Paper) {
  onScreen.value = { ...paper, key: Symbol() }
}
