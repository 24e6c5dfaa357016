// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { RequestFailure } from '../../core/requests'

const said = vi.hoisted(() => ({ success: vi.fn(), error: vi.fn(), failure: vi.fn(), ask: vi.fn() }))
vi.mock('../../core/say', () => ({
  say: said,
  ask: said.ask,
  // A failure without a reason of its own gets this text, by which the tests below recognise a
  // save whose answer was lost.
  failureReason: (error: RequestFailure) => error.reason || '网络连接失败，请检查网络后重试'
}))
import { useForm } from './useForm'

/**
 * The record has a number of copies, the form a string as it stands in a box: typed turns one into
 * the other, and save turns it back.
 */
interface Printer {
  name: string
  copies: number
}

/** A printer that several desks may change, and the form of one of them. */
function open(load?: () => Promise<Printer>, beside?: () => unknown) {
  // What the server holds. A save replaces it through send, another desk through elsewhere, and
  // the form learns of either only when it loads again.
  let stored: Printer = { name: '前台', copies: 1 }
  const send = vi.fn(async (printer: Printer) => {
    stored = printer
    return { code: '1' as const, result: { status: 1 } }
  })
  // Takes the place of a component: stopping it is what closes the form.
  const scope = effectScope()
  const form = scope.run(() =>
    useForm({
      load: load ?? (async () => stored),
      typed: ({ name, copies }: Printer) => ({ name, copies: String(copies) }),
      fault: ({ name }) => (name ? undefined : { box: '名称', text: '名称不能为空' }),
      save: typed => ({ send: () => send({ name: typed.name, copies: Number(typed.copies) }), doneBy: 'status' }),
      beside
    })
  )!
  // Puts a new object in place of the old one. Changing it in place would also change the record
  // that the form has already loaded, and the two could no longer be compared.
  const elsewhere = (change: Partial<Printer>) => (stored = { ...stored, ...change })
  return { form, send, elsewhere, close: () => scope.stop() }
}

beforeEach(() => void vi.clearAllMocks())
/**
 * A timer fires after the promises that are already under way, so the load that the form starts by
 * itself is done by then.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

it('nothing can be saved before the record is there; a failed load says why and can be repeated', async () => {
  const load = vi.fn(async (): Promise<Printer> => ({ name: '后厨', copies: 2 }))
  // Only the first load is refused; the one that is asked for below gets the printer.
  load.mockRejectedValueOnce(new RequestFailure(200, { message: '没有权限' }))
  const { form, send } = open(load)
  await form.save()
  await settled()
  expect(send).not.toHaveBeenCalled()
  expect([form.typed, form.failure]).toEqual([undefined, '没有权限'])

  await form.load()
  expect([form.typed, form.failure]).toEqual([{ name: '后厨', copies: '2' }, ''])
})

// Typing is compared with the record by value, not remembered as a fact: 1, then 3, then 1 again
// counts as nothing entered. After a save, the saved 3 is what it is compared with.
it('knows whether something was entered, also after it was taken back or saved', async () => {
  const { form, send } = open()
  await settled()
  expect(form.entered).toBe(false)
  form.typed!.copies = '3'
  expect(form.entered).toBe(true)
  form.typed!.copies = '1'
  expect(form.entered).toBe(false)

  form.typed!.copies = '3'
  await form.save()
  expect(send).toHaveBeenCalledWith({ name: '前台', copies: 3 })
  expect(said.success).toHaveBeenCalledWith('保存成功')
  expect(form.entered).toBe(false)
})

it('what is missing is said, and nothing is sent', async () => {
  const { form, send } = open()
  await settled()
  form.typed!.name = ''
  await form.save()
  expect(said.error).toHaveBeenCalledWith('名称不能为空')
  expect(send).not.toHaveBeenCalled()
  expect(form.wrong?.box).toBe('名称')
  form.typed!.name = '吧台'
  await form.save()
  expect(form.wrong).toBeUndefined()
})

// Each field has three values: as loaded, as typed and as stored now. Copies went from 1 to 3 here
// and to 2 elsewhere, so the 3 stays and the 2 is told. The name was not touched here, so it
// simply follows the record.
it('what another desk has changed meanwhile is shown first and never undone', async () => {
  const { form, send, elsewhere } = open()
  await settled()
  form.typed!.copies = '3'
  elsewhere({ name: '水吧', copies: 2 })
  await form.save()
  expect(send).not.toHaveBeenCalled()
  expect(said.error.mock.lastCall![0]).toContain('刚才有人改过这项内容，现在是：“2”')
  expect(form.typed).toEqual({ name: '水吧', copies: '3' })

  // Now that the other change has been shown, the same press goes through.
  await form.save()
  expect(send).toHaveBeenCalledWith({ name: '水吧', copies: 3 })
})

it('in a record of records each is followed by itself', async () => {
  let stored: Record<string, { name: string; copies: number }> = {
    a: { name: '前台', copies: 1 },
    b: { name: '后厨', copies: 1 }
  }
  const form = effectScope().run(() =>
    useForm({
      load: async () => stored,
      // The path begins with the field of the form, “printers”, which is skipped here; then come
      // the id and the field within that printer.
      told: ([, id, field], now) => `${id} ${field} ${String(now)}`,
      typed: printers => ({ printers }),
      save: () => ({ send: async () => ({ code: '1' }) })
    })
  )!
  await settled()
  form.typed!.printers.a!.copies = 3
  stored = { a: { name: '门口', copies: 1 }, b: { name: '水吧', copies: 2 } }
  await form.save()
  // Only the copies of “a” were typed here, so they alone stay. The name beside them and all of
  // “b” follow the record.
  expect(form.typed).toEqual({ printers: { a: { name: '门口', copies: 3 }, b: { name: '水吧', copies: 2 } } })
  expect(said.error.mock.lastCall![0]).toContain('a name 门口，b name 水吧，b copies 2')
  // who is gone stands there no longer, and can't be saved
  stored = { a: stored.a! }
  await form.load()
  expect(form.typed).toEqual({ printers: { a: { name: '门口', copies: 3 } } })
})

it('a save whose answer was lost is nobody else’s change', async () => {
  const { form, send, elsewhere } = open()
  await settled()
  form.typed!.copies = '3'
  // Stores the printer and then fails, as when the request has arrived but its answer hasn't.
  send.mockImplementationOnce(async printer => {
    elsewhere(printer)
    throw new RequestFailure()
  })
  await form.save()
  form.typed!.name = '吧台'
  await form.save()
  // The record has gone from 1 to 3 copies since it was loaded, but by this desk's own save, so
  // the second press is not held up and sends the new name.
  expect(send).toHaveBeenLastCalledWith({ name: '吧台', copies: 3 })
})

// Once the record shows what was sent, a second press only says so. It is sent again where the
// record is unchanged, or where 4 was typed after the 3 that arrived.
it.each<[what: string, arrives: Partial<Printer> | undefined, typed: string, ends: 'said' | 'sent']>([
  ['has arrived', { copies: 3 }, '3', 'said'],
  ['has arrived as the server keeps it', { name: '吧台', copies: 3 }, '3', 'said'],
  ['has not arrived', undefined, '3', 'sent'],
  ['has arrived and is corrected', { copies: 3 }, '4', 'sent']
])('a save without an answer that %s, pressed once more', async (_what, arrives, typed, ends) => {
  const { form, send, elsewhere } = open()
  await settled()
  // the blank is not kept
  Object.assign(form.typed!, { name: arrives?.name ? `${arrives.name} ` : '前台', copies: '3' })
  send.mockImplementationOnce(async () => {
    elsewhere(arrives ?? {})
    throw new RequestFailure()
  })
  await form.save()
  expect([said.error.mock.lastCall, form.saved]).toEqual([['网络连接失败，请检查网络后重试'], undefined])
  form.typed!.copies = typed
  await form.save()
  // Where the save is only found to have arrived, there is no answer to hand on, so saved is an
  // empty object; otherwise it carries the answer of the second request.
  expect([said.success.mock.lastCall, form.saved]).toEqual([
    [ends === 'said' ? '已经保存' : '保存成功'],
    ends === 'said' ? {} : { answer: expect.anything() as unknown }
  ])
  // The one error is that of the first press: the second takes the changed record for nobody
  // else's work.
  expect([send.mock.calls.length, said.error.mock.calls.length]).toEqual([ends === 'said' ? 1 : 2, 1])
})

it('what a lost save has brought into the record is sent all the same, where it is to be handed in now', async () => {
  let isHandedIn = false
  // What is given as beside turns true between the two presses. The record already equals what is
  // typed, yet the second press has to send.
  const { form, send, elsewhere } = open(undefined, () => isHandedIn)
  await settled()
  form.typed!.copies = '3'
  send.mockImplementationOnce(async () => {
    elsewhere({ copies: 3 })
    throw new RequestFailure()
  })
  await form.save()
  isHandedIn = true
  await form.save()
  expect([send.mock.calls.length, said.success.mock.lastCall]).toEqual([2, ['保存成功']])
})

// A refusal is an answer, so an equal record afterwards is not this desk's doing. Where 1 was
// typed over 1, the record looks the same whether the save arrived or not, and so proves nothing.
it.each<[when: string, typed: string, first: () => Promise<never>, elsewhere: Partial<Printer>]>([
  [
    'after a refusal, though another desk has made the same change',
    '3',
    async () => ({ code: '0', result: '稍后再试' }) as never,
    { copies: 3 }
  ],
  ['where nothing had been changed', '1', () => Promise.reject(new RequestFailure()), {}]
])('a save is sent as ever %s', async (_when, typed, first, change) => {
  const { form, send, elsewhere } = open()
  await settled()
  form.typed!.copies = typed
  send.mockImplementationOnce(first)
  await form.save()
  elsewhere(change)
  await form.save()
  expect([send.mock.calls.length, said.success.mock.lastCall]).toEqual([2, ['保存成功']])
})

it('what is put back follows the record again, also where a save without an answer has changed it', async () => {
  const { form, send, elsewhere } = open()
  await settled()
  form.typed!.copies = '3'
  send.mockImplementationOnce(async printer => {
    elsewhere(printer)
    throw new RequestFailure()
  })
  await form.save()
  // Goes back to the record as it was last read, with 1 copy. The 3 that has reached the server
  // shows only after the next load, which may then replace the field as it no longer counts as
  // typed.
  form.undo()
  expect(form.typed).toEqual({ name: '前台', copies: '1' })
  await form.load()
  expect(form.typed).toEqual({ name: '前台', copies: '3' })
})

it('money that this desk has paid out without an answer is nobody else’s change, and is asked about', async () => {
  let balance = 100
  const arrived = vi.fn(async (): Promise<boolean | undefined> => undefined)
  // Takes the money and then fails, each time it is called: a second call would leave 100 - 60 -
  // 60 = -20.
  const send = vi.fn(async () => {
    balance -= 60
    throw new RequestFailure()
  })
  const form = effectScope().run(() =>
    useForm({
      load: async () => balance,
      typed: has => ({ has, amount: '60' }),
      save: () => ({ send, booking: { about: 'refund 1', name: '退款60元', arrived } })
    })
  )!
  await settled()
  await form.save()
  // From here on the booking is known to have arrived, and whoever is asked about it declines to
  // go on.
  arrived.mockResolvedValue(true)
  said.ask.mockResolvedValue(false)
  await form.save()
  expect(said.error.mock.calls.flat().join()).not.toContain('刚才有人改过')
  expect(said.ask.mock.lastCall![0]).toContain('“退款60元”已经保存')
  // Sent once, so 100 - 60 = 40 is left. Nothing counts as saved, since the question was declined.
  expect([send.mock.calls.length, balance, form.saved]).toEqual([1, 40, undefined])
})

it('what is typed has to be right beside the record as it is now', async () => {
  let taken = ['前台']
  const send = vi.fn(async () => ({ code: '1' }))
  const form = effectScope().run(() =>
    useForm({
      load: async () => taken,
      typed: () => ({ name: '水吧' }),
      // The second argument is the record as read again for the save: the name was free when the
      // form was opened and is taken by the time of the press.
      fault: ({ name }, taken) => (taken.includes(name) ? '已经存在' : undefined),
      save: () => ({ send })
    })
  )!
  await settled()
  taken = ['前台', '水吧']
  await form.save()
  expect(said.error).toHaveBeenCalledWith('已经存在')
  expect(send).not.toHaveBeenCalled()
})

it('a form that was closed while its record was read again sends nothing', async () => {
  const { form, send, close } = open()
  await settled()
  // Not awaited, so that the form closes while the save is still reading the record.
  const saving = form.save()
  close()
  await saving
  expect(send).not.toHaveBeenCalled()
})

it('a page that was left while its record was read again is saved, and the page that stands there now shows it', async () => {
  let stored = 1
  // Each call makes a scope of its own, so that the page that is left can be stopped without the
  // one that follows it.
  const page = (scope = effectScope()) => ({
    scope,
    form: scope.run(() =>
      useForm({
        onPage: '打印机',
        load: async () => stored,
        typed: copies => ({ copies }),
        // Stores the copies and then gives the answer, which is the last value in the brackets.
        save: ({ copies }) => ({ send: async () => ((stored = copies), { code: '1' }) })
      })
    )!
  })
  const left = page()
  await settled()
  left.form.typed!.copies = 3
  const saving = left.form.save()
  left.scope.stop()
  // Opened while the save of the page before is still under way, so it may have read the old 1 at
  // first; it has to end with 3 all the same.
  const { form } = page()
  await saving
  await settled()
  expect([stored, form.typed]).toEqual([3, { copies: 3 }])
})
