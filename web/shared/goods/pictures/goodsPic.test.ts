/*
 * Checks which picture address goods get from their stored address and their name, and how a
 * stored picture's address is brought to the scheme of the store.
 */
import { expect, it, vi } from 'vitest'

vi.mock('./builtIn', () => ({ teaIcon: (number: number) => (number >= 1 && number <= 24 ? `own/${number}` : '') }))
vi.stubGlobal('location', { protocol: 'http:', origin: 'http://shop.example' })
vi.stubGlobal('sessionStorage', { getItem: () => null })
/**
 * Imported only here because static imports would run before the stubs above, and modules may read
 * those globals while they load.
 */
const { goodsPic, teaStoredUrl } = await import('./goodsPic')
const { shownAddress, storedAddress } = await import('../../picture/store')

// Row order decides between names that fit twice: 玫瑰茄花茶 contains 玫瑰 (10) before 玫瑰茄 (14) is tried,
// and 柠檬 (24) comes before 红茶 (8).
it.each([
  ['a built-in picture is the page’s own file', teaStoredUrl(7), '绿茶', 'own/7'],
  ['on whatever host', 'http://elsewhere.example/固定茶叶图片/7.png', '', 'own/7'],
  [
    'also where its folder was encoded',
    `https://x/${encodeURIComponent('固定茶叶图片').toLowerCase()}/12.png`,
    '',
    'own/12'
  ],
  [
    'a number that has no picture is an address like any other',
    'http://x/固定茶叶图片/25.png',
    '',
    'http://x/固定茶叶图片/25.png'
  ],
  ['other hosts stay as they are', 'http://elsewhere.example/a.jpg', '绿茶', 'http://elsewhere.example/a.jpg'],
  ['the first row that knows a word counts', '', '玫瑰茄花茶', 'own/10'],
  ['whatever else the name says', null, '冰柠檬红茶', 'own/24'],
  ['a picture of nobody is none', 'http://x/ava.jpg', '大红袍', 'own/17'],
  ['nor is a written nothing', ' null ', '桂花糕', '']
])('%s', (_name, stored, name, shown) => expect(goodsPic(stored, name)).toBe(shown))

it('a stored picture is shown by the scheme of the store', () => {
  expect(shownAddress('http://IMG.shop.example/k', new URL('https://img.shop.example'), 'img.shop.example')).toBe(
    'https://IMG.shop.example/k'
  )
  // the demo shop has no other
  expect(shownAddress(storedAddress('k'))).toBe('http://shop.example/pictures/k')
})
