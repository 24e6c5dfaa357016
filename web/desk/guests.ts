/** More people than this sit at no table. */
export const mostGuests = 10_000
