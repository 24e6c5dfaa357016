/** A bill's number without its day, as most lists show it. Some records have none. */
export const shortNumber = (code: string | null | undefined) => code?.slice(8) ?? ''
