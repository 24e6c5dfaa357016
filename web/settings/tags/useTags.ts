/*
 * Loads the categories once as soon as it is called and hands out load for later. Both refs change
 * together when an answer arrives.
 */
import { ref, shallowRef } from 'vue'
import { accepted } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import { categoriesOf, type OrderTagCategory } from './tags'

/** The shop's tag categories with their tags; nothing before they have arrived. */
export function useTags() {
  const categories = shallowRef<OrderTagCategory[]>()
  const hasFailed = ref(false)
  const get = newest(() => accepted(post('Goods/GoodsLabelSon_getlist', {}), undefined, 'code 1'))

  async function load() {
    // Without an answer only hasFailed changes, so categories that came earlier stay in place.
    const answer = await get()
    hasFailed.value = !answer
    if (answer) categories.value = categoriesOf(answer.result)
  }

  /** Deletes a category with its tags, or one tag. */
  async function remove(what: 'category' | 'tag', Id: number, name: string) {
    // Anything but a yes ends here, before a request is sent.
    if (!(await ask(`真的要删除吗? “${name}”`, '提示', { type: 'warning' }))) return void say.info('已取消删除')
    const path = what === 'tag' ? 'Goods/GoodsLabelSon_del' : 'Goods/GoodsLabel_del'
    // The list isn't changed here; it shows the deletion after another load.
    return carryOut({ send: () => post(path, { Id }), success: '删除成功' })
  }

  void load()
  return { categories, hasFailed, load, remove }
}
