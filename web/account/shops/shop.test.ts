// @vitest-environment happy-dom
import { expect, it, test } from 'vitest'
import type { Answer, ShopBranch } from '../../../contract'
import { refusedBy } from '../../core/carryOut'
import { codeFault, isSaved, shopToSave, shopTyped } from './shop'

it('a stored shop goes back as it came, a missing region as an empty text', () => {
  const stored: ShopBranch = {
    Id: 4,
    ShopName: '龙井店',
    LinkMan: '方圆',
    LinkMobile: '0571',
    ShopProvince: '浙江省',
    ShopCity: null,
    ShopArea: null,
    Address: null,
    CreateTime: '20260301090000',
    State: 0,
    IsMasterShop: 0
  }
  // These three are not expected to go back to the server.
  const { CreateTime: _time, State: _state, IsMasterShop: _master, ...fields } = stored
  const empty = { ShopCity: '', ShopArea: '', Address: '' }
  // The code is typed with blanks around it and has to lose them.
  const sent = shopToSave({ ...shopTyped(stored), Code: ' 123456 ' }, 4)
  expect(sent).toEqual({ ...fields, ...empty, Code: '123456' })
  // With a number of its own, a shop is matched by it: Id 5 is another shop, though all else is
  // equal.
  expect([isSaved(stored, sent), isSaved({ ...stored, Id: 5 }, sent)]).toEqual([true, false])
  // Id 0 stands for a shop without a number yet, which is found by its fields; a different LinkMan
  // is enough to miss it.
  expect(
    [
      { ...sent, Id: 0 },
      { ...sent, Id: 0, LinkMan: '顾青' }
    ].map(each => isSaved(stored, each))
  ).toEqual([true, false])
})

const saved = refusedBy<Answer<'Shop/SaveShop'>>({ doneBy: 'result 1', otherwise: '修改失败', refused: codeFault })
// The result may be 1 as a number or a text. Undefined means that nothing was refused.
test.each<[string, number | string, string | undefined]>([
  ['1', 1, undefined],
  ['1', '1', undefined],
  ['1', 0, '修改失败'],
  ['0', '验证码', '验证码错误！'],
  ['9', 1, '错误频繁，请15分钟后再试！']
])('code "%s" with %s: %s', (code, result, expected) => expect(saved({ code: code as '1', result })).toBe(expected))
