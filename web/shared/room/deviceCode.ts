/** Codes of devices as the server writes them; "null" and blanks stand for none. */
export function roomDeviceCode(value: unknown) {
  const text = String(value ?? '').trim()
  return text === 'null' || text === 'undefined' ? '' : text
}
