import { formatDate } from '../core/dates'

/** Dates come from the server in its own form, from the pickers as days. Empty for none. */
export const day = (date: string | null | undefined) => (date ? formatDate('YYYY-mm-dd', date) : '')
