// TEMPORARY bridge until web/shared/payment/scanPay.ts is there
type ScanPay = (ask: { amount: number; payway: 2 | 3 }) => Promise<{ log_no: string } | undefined>
/**
 * The glob gives an empty object while no file matches, so scanPay then resolves to undefined
 * instead of failing.
 */
const files = import.meta.glob<{ scanPay: ScanPay }>('../../shared/payment/scanPay.ts')
export const scanPay: ScanPay = async ask => (await Object.values(files)[0]?.())?.scanPay(ask)
