/*
 * Plays a random but repeatable day at two desks and checks that the shop's own figures agree with
 * a tally kept beside it. Each step draws a deed and a desk; the deed works the forms and notes in
 * known what should have changed. count reads the handover, one member's card and the stock before
 * and after, and the differences must equal known. Some answers are lost on purpose, so a deed
 * that was saved twice or not at all shows up as a wrong sum. All draws come from one sequence, so
 * a changed or added draw gives another day for the same seed.
 */
import type { Page } from '@playwright/test'
import type { Endpoints, HandoverFigures } from '../contract'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, dialog, expect, loseAnswer, press, test, toast } from './shop'

// A day at two desks, drawn by lot: SEED=7 STEPS=60 plays another one, and a longer one.
const seed = Number(process.env.SEED) || 1
/**
 * A missing or unreadable number and 0 all give the default. A seed of 0 would also make lot
 * return 0 for good.
 */
const steps = Number(process.env.STEPS) || 14

const teas = ['明前龙井', '碧螺春', '武夷大红袍', '桂花糕']
/**
 * Rounds away what binary fractions add: 0.1 + 0.2 gives 0.30000000000000004, and 0.3 after this.
 */
const cents = (yuan: number) => Math.round(yuan * 100) / 100
const less = <Key extends string>(now: Record<Key, number>, before: Record<Key, number>, keys: Key[]) =>
  Object.fromEntries(keys.map(key => [key, cents(now[key] - before[key])]))

test(`a day of seed ${seed} is found again in the handover, on the card and in the stock`, async ({
  page,
  context
}) => {
  // The time allowed grows with the day: 14 steps get 30 + 140 = 170 seconds.
  test.setTimeout(30_000 + steps * 10_000)
  let state = seed
  // Multiplies the state and keeps the remainder, then scales it to a number below 1. The products
  // stay under 2^53, so they are exact and the sequence is the same everywhere.
  const lot = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647
  // An empty list gives undefined in spite of the exclamation mark; enter relies on checking for
  // that.
  const any = <Each>(list: Each[]) => list[Math.floor(lot() * list.length)]!

  // A second tab of the same context: sessionStorage belongs to the tab, so two logins can stand
  // side by side.
  const other = await context.newPage()
  await comeToDesk(page, 'boss')
  await comeToDesk(other, 'cashier')

  // Puts money and stock into one flat record, with goods under their names. Only differences are
  // used later, so what the shop held at the start doesn't matter.
  async function count() {
    const { realdata } = await ask(page, 'Tea/GetJiaoBan', { ed: new Date().toLocaleString('sv') })
    const [member] = await ask(page, 'Member/GetSearchMemListForOne', { id: 1 })
    const search = { page: 1, rows: 100, sort: '', order: '', CatelogId: -1, searchKey: '' } as const
    const goods = (await ask(page, 'GoodsList/GetGoodsListNoZero', search)).rows
    const stock = goods.map(({ GoodsName, StockNum }) => [GoodsName, StockNum])
    return {
      ...(realdata[0] as Record<keyof HandoverFigures, number>),
      card: member!.Money,
      ...Object.fromEntries(stock)
    }
  }
  /** What the cashiers themselves know of their day. */
  const known: Record<string, number> = { xj: 0, pos: 0, qt: 0, hyje: 0, card: 0 }
  // The keys of known also decide which figures are compared at the end, so the stock of these
  // four teas is included.
  for (const tea of teas) known[tea] = 0
  const note = (what: string, amount: number) => void (known[what] = cents(known[what]! + amount))
  /** Bills with prepaid money, by the names of their tables. */
  const prepaid = new Set<string>()

  async function pick(desk: Page, title: string) {
    for (const tea of [any(teas), any(teas)]) {
      await press(dialog(desk, title), `添加${tea}`)
      note(tea, -1)
    }
    await press(dialog(desk, title), '点单完成')
  }
  // Picks a table by its state, leaving paused ones out, and opens it at the given desk. That
  // desk's own card must show the state first, since the list was asked for through the other
  // page. Returns undefined when no table fits.
  async function enter(desk: Page, state: 0 | 1, isMeant = (_name: string) => true) {
    const rooms = [...(await roomsOf(page)).values()]
    const names = rooms.filter(room => room.state === state && !room.pauseminute).map(({ roomname }) => roomname)
    const name = any(names.filter(isMeant))
    if (!name) return
    await expect(card(desk, name)).toContainText(state ? '开台时长' : '空闲')
    await card(desk, name).click()
    return name
  }
  /** The answer to what is pressed next may be lost: the record tells that it was done. */
  const perhapsLost = async (desk: Page, path: keyof Endpoints) => lot() < 0.4 && loseAnswer(desk, path)

  async function pay(desk: Page, form: ReturnType<typeof dialog>) {
    const panel = form.getByLabel('付款')
    const due = async () => Number.parseFloat(await panel.locator('strong').first().innerText())
    const ways: [string, string][] = [
      ['其它', 'qt'],
      [/消费/.test(await form.getByRole('heading').first().innerText()) ? 'Pos刷卡' : 'pos刷卡', 'pos']
    ]
    if (await panel.getByRole('button', { name: '会员余额' }).count()) ways.unshift(['会员余额', 'hyje'])
    for (const [label, figure] of ways) {
      // Notes by how much the amount due has fallen, not what was typed: if the form takes less
      // than was entered, the tally still agrees.
      const before = await due()
      await press(panel, label)
      await panel.getByRole('textbox').fill(String(cents(before * lot())))
      const paid = cents(before - (await due()))
      note(figure, paid)
      if (figure === 'hyje') note('card', -paid)
    }
    const rest = await due()
    await press(panel, '现金')
    // Cash is handed over in full hundreds, say 200 for 154, but 154 is noted, as the change goes
    // back.
    await panel.getByRole('textbox').fill(String(Math.ceil(rest / 100) * 100))
    note('xj', rest)
    await press(form, '结账')
    await press(desk.getByRole('dialog', { name: '结账成功' }), '确定')
  }

  const deeds = {
    async open(desk: Page) {
      await enter(desk, 0)
      await press(desk, '开单')
      await perhapsLost(desk, 'Tea/deliverNewBill')
      await press(desk, '新增开单')
      await pick(desk, '添加消费')
      await expect(toast(desk, '点单成功')).toBeVisible()
    },
    async order(desk: Page) {
      await enter(desk, 1)
      await press(desk, '增加消费')
      await perhapsLost(desk, 'Tea/AddSelGoods')
      await pick(desk, '添加消费')
      await expect(toast(desk, '点单成功')).toBeVisible()
    },
    async prepay(desk: Page) {
      // A bill gets one prepayment at most; if all tables in use have theirs, the step does
      // nothing.
      const name = await enter(desk, 1, name => !prepaid.has(name))
      if (!name) return
      await press(desk, '添加预付款')
      const form = dialog(desk, '添加预付款')
      await form.getByText('现金', { exact: true }).click()
      await form.getByLabel('金额').fill('10.5')
      await perhapsLost(desk, 'Tea/AddPrePad')
      await press(form, '确定')
      await expect(form).toBeHidden()
      note('xj', 10.5)
      prepaid.add(name)
    },
    async checkout(desk: Page) {
      const name = await enter(desk, 1)
      await press(dialog(desk, name!), '结账')
      await perhapsLost(desk, 'Tea/SaveBill')
      await pay(desk, dialog(desk, '结账'))
      // The next bill at this table may be prepaid again.
      prepaid.delete(name!)
    },
    async sell(desk: Page) {
      await press(desk, '商品销售')
      await pick(desk, '商品销售')
      await pay(desk, dialog(desk, '消费结账'))
    },
    async merge(desk: Page) {
      await enter(desk, 1)
      await press(desk, '合并账单')
      const form = dialog(desk, '合并账单')
      const others = form.getByRole('checkbox')
      // all() doesn't wait for elements to appear, so the first checkbox is awaited before the
      // draw.
      await expect(others).not.toHaveCount(0)
      await any(await others.all()).check()
      await perhapsLost(desk, 'Tea/mergebill')
      await press(form, '确定')
      await expect(form).toBeHidden()
    }
  }
  const before = await count()
  for (let step = 0; step < steps; step++) {
    const used = [...(await roomsOf(page)).values()].filter(room => room.state === 1 && !room.pauseminute).length
    // Below three running bills a table is opened, so that the other deeds find one to work on and
    // a merge finds a partner.
    const deed = used < 3 ? 'open' : any(Object.keys(deeds) as (keyof typeof deeds)[])
    const desk = any([page, other])
    await test.step(`${step} ${deed}`, () => deeds[deed](desk))
    // Several dialogs may be left open; each round closes one with Escape and looks again until
    // none remains.
    await expect(async () => {
      if (await desk.getByRole('dialog').count()) await desk.keyboard.press('Escape')
      await expect(desk.getByRole('dialog')).toHaveCount(0, { timeout: 500 })
    }).toPass()
  }
  expect(less(await count(), before, Object.keys(known))).toEqual(known)
})
