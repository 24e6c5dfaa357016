// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'

/**
 * The factory of vi.mock runs before the imports below it, so what it hands out has to exist by
 * then.
 */
const said = vi.hoisted(() => ({ error: vi.fn() }))
vi.mock('../../core/say', () => ({ say: said }))
import { findsOut, markFault, mayGoOn, tellWrong } from './refusedBox'

// formOf takes the nearest saving part or dialog before it looks for .form-fields, so the button
// “main”, which stands outside that div, still answers for “pieces”.
document.body.innerHTML = `
  <div class="filters"><input id="from"><button id="query"></button></div>
  <div class="form-fields"><input id="price"><button id="save"></button></div>
  <div role="dialog"><div class="form-fields"><input id="pieces"></div><button id="main"></button></div>
  <div role="dialog">
    <table data-saves="rows"><tr><td><input id="rank"><button id="change"></button></td></tr></table>
    <div data-saves="itself"><input id="new rank"><button id="add"></button></div>
  </div>`
const at = (id: string) => document.getElementById(id) as HTMLInputElement

it.each([
  ['from', { query: false, save: true, main: true }],
  ['price', { query: true, save: false, main: true }],
  ['pieces', { query: true, save: true, main: false }],
  ['rank', { change: false, add: true }],
  ['new rank', { change: true, add: false }]
])('what was refused in “%s” holds up its own form alone, says why and gets the cursor', async (box, goesOn) => {
  markFault(at(box), `${box}?`)
  for (const [button, may] of Object.entries(goesOn)) {
    document.body.focus()
    expect(await mayGoOn(at(button))).toBe(may)
    expect(document.activeElement === at(box)).toBe(!may)
    at(box).blur()
  }
  expect(said.error.mock.lastCall).toEqual([`${box}?`])
  // The document is shared by these tests, so the fault has to go before the next case.
  markFault(at(box))
  expect(await mayGoOn(at(box))).toBe(true)
})

it('one part of a form can go on by itself', async () => {
  markFault(at('price'), '?')
  // The part goes in front of the selector: “.amounts input[aria-invalid=true]” finds nothing
  // until the parent of the box has that class.
  expect(await mayGoOn(at('save'), '.amounts')).toBe(true)
  at('price').parentElement!.classList.add('amounts')
  expect(await mayGoOn(at('save'), '.amounts')).toBe(false)
  markFault(at('price'))
})

it('a refused figure gets the cursor at once, also beside a search that is still under way', async () => {
  // This search never ends. The answer comes all the same, since mayGoOn looks for a marked box
  // without a finder before it waits for any search.
  findsOut(at('pieces'), () => new Promise(() => {}))
  const figure = document.createElement('input')
  at('pieces').after(figure)
  markFault(figure, '“2.5”不是整数')
  expect(await mayGoOn(at('main'))).toBe(false)
  expect(document.activeElement).toBe(figure)
  figure.remove()
  // A finder can be replaced but not taken out, and the endless one would hold up a later mayGoOn
  // in this dialog.
  findsOut(at('pieces'), async () => {})
})

it('a press that had to wait sends nothing behind the question that was raised meanwhile', async () => {
  const question = document.createElement('div')
  question.setAttribute('aria-modal', 'true')
  let isAsked = true
  findsOut(at('price'), async () => isAsked && document.body.append(question))
  // No box is marked here: the question is a new dialog on top that doesn't contain the button,
  // and that alone holds up the press.
  expect(await mayGoOn(at('save'))).toBe(false)
  question.remove()
  isAsked = false
  expect(await mayGoOn(at('save'))).toBe(true)
})

// A name may come from a label, an aria-label or a placeholder, and is compared without its colon
// and outer blanks. Equal names are told apart by row, counted from 0.
it.each([
  [{ box: '手机号码' }, 'mobile'],
  [{ box: '数量：' }, 'first'],
  [{ box: '数量', row: 1 }, 'second'],
  [{ box: '备注' }, 'memo'],
  [{ box: '没有' }, undefined]
])('what is wrong in %o is said, and the cursor goes to “%s”', (where, id) => {
  const rows = ['first', 'second'].map(row => `<input aria-label="数量" id="${row}">`).join('')
  const form = document.body.appendChild(document.createElement('form'))
  form.innerHTML = `
    <div class="el-form-item"><label class="el-form-item__label"> 手机号码： </label><input id="mobile"></div>
    ${rows}<textarea placeholder="备注" id="memo"></textarea>`
  tellWrong({ ...where, text: '请核对' })
  expect(said.error).toHaveBeenLastCalledWith('请核对')
  expect(document.activeElement).toBe(id ? at(id) : document.body)
  form.remove()
})

// A marked box that has a finder is passed over at first. The search clears the mark here, so the
// second look finds nothing.
it('a search finds out what its text means before it is refused', async () => {
  markFault(at('pieces'), '?')
  findsOut(at('pieces'), async () => markFault(at('pieces')))
  expect(await mayGoOn(at('main'))).toBe(true)
})
