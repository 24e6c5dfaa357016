/*
 * Runs guessClass against one shared list of classes, with a row for each way a class is found or
 * missed.
 */
import { expect, it } from 'vitest'
import { guessClass } from './guessClass'

/**
 * 瓜子 stands before 手剥瓜子, so taking the first match instead of the longest would fail. The blanks
 * around 茶具 must survive in the class returned.
 */
const all = ['7', '酒', '123', '红茶', '茶叶礼盒', '绿茶', '瓜子', '手剥瓜子', ' 茶具 '].map((ClassName, Id) => ({
  Id,
  ClassName
}))

it.each([
  ['the first word decides', '金骏眉礼盒', '茶叶', '茶叶礼盒'],
  ['the category as it is named', '金骏眉礼盒', '绿茶', '绿茶'],
  ['a word in the category', '明前特级', '龙井', '绿茶'],
  ['a word whose class is missing is passed over', '普洱红茶', '', '红茶'],
  ['the longest name of a class within the name', '原味手剥瓜子', '', '手剥瓜子'],
  ['blanks around the name of a class', '青瓷盖碗', '', ' 茶具 '],
  ['neither numbers nor single characters', '米酒 7 号 123', '酒', undefined],
  ['nothing fits', '松子', '坚果', undefined]
])('%s', (_what, name, category, expected) => {
  expect(guessClass(name, category, all)?.ClassName).toBe(expected)
})
