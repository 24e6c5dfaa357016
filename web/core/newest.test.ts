/*
 * Settles held-back promises by hand, in another order than they were asked for, to show which
 * answers get through `newest` and `inOrder`. Each request pushes its `resolve` and `reject` into
 * `open`, so an index there is the place of the call, and `seen` collects what reached the caller.
 * The timeout of zero lets the pending promise reactions run before `seen` is compared.
 */
import { expect, it } from 'vitest'
import { inOrder, newest } from './newest'

it('continues only with the newest call, whatever order the answers and failures come in', async () => {
  const open: { resolve(text: string): void; reject(error: Error): void }[] = []
  const load = newest((_text: string) => new Promise<string>((resolve, reject) => open.push({ resolve, reject })))
  const seen: string[] = []
  const call = (text: string) =>
    load(text).then(
      answer => seen.push(answer),
      () => seen.push('failed')
    )
  for (const text of ['a', 'b', 'c']) void call(text)
  open[0]!.reject(new Error())
  open[2]!.resolve('c')
  open[1]!.resolve('b')
  await new Promise(resolve => setTimeout(resolve))
  expect(seen).toEqual(['c'])

  // `drop()` raises the counter past the number of this call, so its answer is swallowed.
  void call('d')
  load.drop()
  open[3]!.resolve('d')
  await new Promise(resolve => setTimeout(resolve))
  expect(seen).toEqual(['c'])
})

it('in order, an answer counts though something newer was asked, but none after a newer one, nor an old failure', async () => {
  const open: { resolve(text: string): void; reject(error: Error): void }[] = []
  const load = inOrder(() => new Promise<string>((resolve, reject) => open.push({ resolve, reject })))
  const seen: string[] = []
  for (let count = 0; count < 4; count++)
    void load().then(
      answer => seen.push(answer),
      () => seen.push('failed')
    )
  // Call 2 is heard first, so call 1 comes too late; the failure of call 3 is swallowed because
  // call 4 has been asked.
  open[1]!.resolve('b')
  open[0]!.resolve('a')
  open[2]!.reject(new Error())
  open[3]!.resolve('d')
  await new Promise(resolve => setTimeout(resolve))
  expect(seen).toEqual(['b', 'd'])
})
