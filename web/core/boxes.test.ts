// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { showQuestion, showText } from './boxes'

/**
 * Polls, because the kit puts the box into the document some time after the call.
 */
const box = () => vi.waitUntil(() => document.querySelector<HTMLElement>('.el-message-box'))
const goBack = () => window.dispatchEvent(new Event('hashchange'))

it('what has to be read goes by its button alone', async () => {
  const read = vi.fn()
  void showText('登录已失效', '已退出', { button: '重新登录' }).then(read)
  const buttons = (await box()).querySelectorAll('button')
  expect([...buttons].map(button => button.textContent)).toEqual(['重新登录'])
  // Neither way out may close it: `closeOnHashChange: false` withstands the going back,
  // `closeOnClickModal: false` the press beside the box.
  goBack()
  document.querySelector<HTMLElement>('.el-overlay-message-box')!.click()
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(read).not.toHaveBeenCalled()
  buttons[0]!.click()
  await vi.waitFor(() => expect(read).toHaveBeenCalled())
})

it('a question that is left behind is answered with no', async () => {
  const answer = showQuestion('取消这张账单？', '提示', {})
  await box()
  // This sets off `wentBack()`, whose `false` wins the race while the kit's own promise may stay
  // open.
  goBack()
  expect(await answer).toBe(false)
})
