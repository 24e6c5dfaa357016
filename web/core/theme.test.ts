// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { applyThemePalette, skinOf, theme } from './theme'

const { body } = document

it('replaces the whole palette with each dark skin and leaves nothing with the standard one', () => {
  expect(applyThemePalette('custom-black_gold')).toBe(true)
  const names = Array.from(body.style)
  // Each dark palette has 51 entries, so a variable added to both changes this count.
  expect(names).toHaveLength(51)
  expect(body.style.getPropertyValue('--bgc4')).toBe('#2a2f35')

  applyThemePalette('custom-coffee')
  // Coffee is laid over gold with no clearing in between, so an unchanged list shows that it
  // brings in no variable that gold lacks.
  expect(Array.from(body.style)).toEqual(names)
  expect(body.className).toBe('custom-coffee')
  expect(body.style.getPropertyValue('--bgc4')).toBe('#2c221b')

  expect(applyThemePalette('custom-default')).toBe(false)
  expect([body.className, body.style.length]).toEqual(['', 0])
  expect(localStorage.getItem('theme')).toBe('custom-default')
})

it('keeps the colours of the charts for a name that it does not know', () => {
  theme.increment('custom-coffee')
  // Plain objects inherit `constructor`, though it is no key of the colour table; the coffee
  // colours must survive it.
  theme.increment('constructor')
  expect(theme).toMatchObject({ backgroundColor: '#2c221b', color: '#f3eadf', darkChart: true })
})

// Either the theme name or the short key finds a skin; null is what localStorage gives before
// anything was stored.
it.each([
  [null, 'gold'],
  ['custom-default', 'standard'],
  ['coffee', 'coffee'],
  ['anything', 'gold']
])('takes %s for the skin %s', (name, key) => expect(skinOf(name).key).toBe(key))
