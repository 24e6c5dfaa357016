/** By what a device is known again after a restart, when its session's own id has changed. */
export interface DeviceMarks {
  type: string
  vendor?: number
  product?: number
  /** Windows' own name of a serial port. */
  instance?: string
  name?: string
}

/**
 * The list to choose from and the later question whether a device was allowed write the same facts differently:
 * numbers or texts, `vendorId` or `vendor_id`.
 */
export function marksOf(type: string, device: object): DeviceMarks {
  const facts = device as Record<string, unknown>
  const number = (value: unknown) => (value === undefined || value === '' ? undefined : Number(value))
  const text = (value: unknown) => (typeof value === 'string' && value ? value : undefined)
  return {
    type,
    vendor: number(facts.vendorId ?? facts.vendor_id),
    product: number(facts.productId ?? facts.product_id),
    instance: text(facts.deviceInstanceId ?? facts.device_instance_id),
    name: text(facts.displayName) ?? text(facts.portName) ?? text(facts.name)
  }
}

/** Another scan gun of the same make counts as the same one: a broken gun is replaced without a new choice. */
export function isSameDevice(chosen: DeviceMarks, asked: DeviceMarks) {
  if (chosen.type !== asked.type) return false
  if (chosen.vendor !== undefined && asked.vendor !== undefined)
    return chosen.vendor === asked.vendor && chosen.product === asked.product
  if (chosen.instance !== undefined && asked.instance !== undefined) return chosen.instance === asked.instance
  return chosen.name !== undefined && chosen.name === asked.name
}
