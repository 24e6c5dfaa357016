import type { GoodsLabel } from '../../../contract'

export interface OrderTagCategory {
  ParentId: number
  p_Label_name: string
  tags: { Id: number; Label_name: string }[]
}

/** The rows of the server by their categories; a category without tags has a row without one. */
export function categoriesOf(rows: readonly GoodsLabel[]): OrderTagCategory[] {
  const categories = new Map<string, OrderTagCategory>()
  for (const { ParentId, p_Label_name, Id, Label_name } of rows) {
    const key = `${ParentId} ${p_Label_name}`
    const category = categories.get(key) ?? { ParentId, p_Label_name, tags: [] }
    categories.set(key, category)
    if (Id) category.tags.push({ Id, Label_name })
  }
  return [...categories.values()]
}

const LONGEST = 12

/** A category's name fits a tile of 12 Chinese characters, or of twice as many others. */
export function fittingName(typed: string) {
  const width = [...typed].reduce((sum, character) => sum + (/[一-龥]/.test(character) ? 2 : 1), 0)
  return width > 2 * LONGEST ? typed.slice(0, LONGEST) : typed
}

export function nameFault(name: string): string | undefined {
  if (!name.trim()) return '名称不能为空'
  if (name.trim().length > LONGEST) return `长度不能超过${LONGEST}个字符`
}
