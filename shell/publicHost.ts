import { BlockList, isIP } from 'node:net'

/** This computer, the networks of homes and shops, and the numbers that devices give themselves. */
const near = new BlockList()
for (const [network, bits] of Object.entries({
  '0.0.0.0': 8,
  '10.0.0.0': 8,
  '127.0.0.0': 8,
  '169.254.0.0': 16,
  '172.16.0.0': 12,
  '192.168.0.0': 16
}))
  near.addSubnet(network, bits)
for (const [network, bits] of Object.entries({ '::': 127, 'fc00::': 7, 'fe80::': 10 }))
  near.addSubnet(network, bits, 'ipv6')

/** Whether an address leads out of the shop, as far as it tells by itself: names are not looked up. */
export function isPublic(address: string) {
  const host = new URL(address).hostname.replace(/^\[|\]$|\.$/g, '')
  const kind = isIP(host)
  if (kind) return !near.check(host, kind === 4 ? 'ipv4' : 'ipv6')
  return host.includes('.') && !/\.(local|localhost)$/.test(host)
}
