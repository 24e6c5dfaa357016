/* eslint-disable */
// TEMPORARY bridge until the checkout is there
const files = import.meta.glob(['../checkout/checkOut.ts'])
export const checkOut = async (visit: unknown): Promise<unknown> =>
  ((await files['../checkout/checkOut.ts']?.()) as any)?.checkOut(visit)
