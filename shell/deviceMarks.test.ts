/*
 * Checks that a device is known again by its ids, else by its instance, else by its name,
 * whichever spelling the facts come in.
 */
import { expect, test } from 'vitest'
import { isSameDevice, marksOf } from './deviceMarks'

/**
 * Has every mark, the ids as texts. The rows without ids leave the decision to the instance: USB\7
 * matches and USB\8 does not, though both are on COM3.
 */
const gun = marksOf('serial', { portName: 'COM3', vendorId: '1659', productId: '8963', deviceInstanceId: 'USB\\7' })

test.each([
  ['the same USB ids as numbers', marksOf('serial', { name: 'COM9', vendor_id: 1659, product_id: 8963 }), true],
  ['Windows names only the instance', marksOf('serial', { name: 'COM3', device_instance_id: 'USB\\7' }), true],
  ['another instance on the same port', marksOf('serial', { name: 'COM3', device_instance_id: 'USB\\8' }), false],
  ['another product of the vendor', marksOf('serial', { vendorId: '1659', productId: '1' }), false],
  ['the same ids on the other road', marksOf('hid', { vendorId: 1659, productId: 8963 }), false]
])('%s', (_case, asked, same) => expect(isSameDevice(gun, asked)).toBe(same))

test('a port without ids is known by its name', () => {
  const port = marksOf('serial', { portName: 'COM1' })
  expect(isSameDevice(port, marksOf('serial', { name: 'COM1' }))).toBe(true)
  expect(isSameDevice(port, marksOf('serial', { name: 'COM2' }))).toBe(false)
})
