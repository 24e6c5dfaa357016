import { ref } from 'vue'
import { jsonText } from '../../core/json'
import { keepHere } from '../../core/workstation'

const key = 'printState'

/** Whether this workstation prints a receipt after each checkout. */
export function usePrintState() {
  const isPrinted = ref(jsonText<boolean>(localStorage.getItem(key), true))
  function savePrintState(on: boolean) {
    isPrinted.value = on
    keepHere(key, JSON.stringify(on))
  }
  return { isPrinted, savePrintState }
}
