import { ref } from 'vue'
import { jsonText } from '../../core/json'

const key = 'printState'

/** Whether this workstation prints a receipt after each checkout. */
export function usePrintState() {
  const printbill = ref(jsonText<boolean>(localStorage.getItem(key), true))
  function savePrintState(on: boolean) {
    printbill.value = on
    localStorage.setItem(key, JSON.stringify(on))
  }
  return { printbill, savePrintState }
}
