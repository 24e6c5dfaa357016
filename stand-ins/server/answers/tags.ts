import type { TagsEndpoints } from '../../../contract'
import { dropCategory, dropTag, saveCategory, saveTag, tagRows } from '../books/tags'
import { done } from '../visit'
import type { Answers } from './types'

export const tagsAnswers: Answers<TagsEndpoints> = {
  'Goods/GoodsLabelSon_getlist': (_ask, { shop }) => done(tagRows(shop)),
  'Goods/GoodsLabel_save': ({ Id, Label_name }, { shop }) => {
    saveCategory(shop, Id, Label_name)
    return done(1)
  },
  'Goods/GoodsLabel_del': ({ Id }, { shop }) => {
    dropCategory(shop, Id)
    return done(1)
  },
  'Goods/GoodsLabelSon_save': ({ Id, Label_name, ParentId }, { shop }) => done(saveTag(shop, ParentId, Id, Label_name)),
  'Goods/GoodsLabelSon_del': ({ Id }, { shop }) => {
    dropTag(shop, Id)
    return done(1)
  }
}
