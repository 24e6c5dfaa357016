/*
 * Answers the requests for tags of goods and their categories. All handlers ask for the same
 * right, 营业设置, and pass the shop it yields to the tag books, which do the storing.
 */
import type { TagsEndpoints } from '../../../contract'
import { dropCategory, dropTag, saveCategory, saveTag, tagRows } from '../books/tags'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const tagsAnswers: Answers<TagsEndpoints> = {
  'Goods/GoodsLabelSon_getlist': (_ask, visit) => {
    const { shop } = needs(visit, '营业设置')
    return done(tagRows(shop))
  },
  'Goods/GoodsLabel_save': ({ Id, Label_name }, visit) => {
    const { shop } = needs(visit, '营业设置')
    saveCategory(shop, Id, Label_name)
    return done(null)
  },
  'Goods/GoodsLabel_del': ({ Id }, visit) => {
    const { shop } = needs(visit, '营业设置')
    dropCategory(shop, Id)
    return done(null)
  },
  'Goods/GoodsLabelSon_save': ({ Id, Label_name, ParentId }, visit) => {
    const { shop } = needs(visit, '营业设置')
    // Unlike saving a category, which answers null, this hands back what saveTag returns. The
    // category goes in as ParentId, ahead of the tag's own Id.
    return done(saveTag(shop, ParentId, Id, Label_name))
  },
  'Goods/GoodsLabelSon_del': ({ Id }, visit) => {
    const { shop } = needs(visit, '营业设置')
    dropTag(shop, Id)
    return done(null)
  }
}
