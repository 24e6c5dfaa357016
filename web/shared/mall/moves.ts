import { ref } from 'vue'

/** Counts how often the server has told that purchases were moved: whatever is open for one of them reads it again. */
export const moves = ref(0)
