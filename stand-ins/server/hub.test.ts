/*
 * Turns away an upgrade with an unknown login and then lets its socket fail: an 'error' event
 * without a listener would throw and end the process.
 */
import { createServer } from 'node:http'
import { PassThrough } from 'node:stream'
import { expect, it } from 'vitest'
import { openHub } from './hub'

it('a desk that breaks off while it is turned away leaves the shop open', () => {
  const server = createServer()
  openHub(server, () => undefined)
  const socket = new PassThrough()
  server.emit('upgrade', { url: '/Tea?access_token=nobody' }, socket, Buffer.alloc(0))
  expect(() => socket.emit('error', new Error('ECONNRESET'))).not.toThrow()
})
