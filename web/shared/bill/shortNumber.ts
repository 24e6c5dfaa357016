import { shownText } from '../../core/text'

/** A bill's number without its day, as most lists show it. Some records have none, some servers send it as a number. */
export const shortNumber = (code: string | null | undefined) => shownText(code).slice(8)
