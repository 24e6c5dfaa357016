import { ref } from 'vue'

/** Counts how often the server has told of goods from a supplier: what is open for them reads its list again. */
export const supplies = ref(0)
