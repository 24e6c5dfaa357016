/*
 * Checks the state and the button that `merchantStanding` gives, with and without an application.
 */
import { expect, it } from 'vitest'
import { merchantStanding } from './services'

// The login counts only where there is no application. State 5 is unknown and falls back.
it.each([
  [undefined, true, '已开通', '查看'],
  [undefined, false, '未申请', '去申请'],
  [{ State: 3 }, false, '已开通', '查看'],
  [{ State: 0, Opened: true }, false, '已开通', '查看'],
  // the record knows better than the login
  [{ State: 0, Opened: false }, true, '填写中', '继续填写'],
  [{ State: -1 }, false, '未申请', '去申请'],
  [{ State: 1 }, false, '已提交，待进件', '查看资料'],
  [{ State: 2 }, false, '已驳回', '修改重提'],
  [{ State: 5 }, false, '未申请', '查看资料']
])('the application %o, open by the login: %s, reads %s and %s', (application, isOpen, state, button) => {
  // The tone, third in the list, is left out.
  expect(merchantStanding(application, isOpen).slice(0, 2)).toEqual([state, button])
})
