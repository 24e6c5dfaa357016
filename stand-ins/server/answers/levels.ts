/*
 * Answers requests about a shop's member levels. The answers call needs for the right first, then
 * go to the level and member books, and wrap what comes back with done.
 */
import type { LevelsEndpoints } from '../../../contract'
import { levelById, levels, saveLevel, savePlan } from '../books/levels'
import { deleteLevel } from '../books/members'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const levelsAnswers: Answers<LevelsEndpoints> = {
  'MemLevel/LevelSelectList': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '会员', '库存', '会员报表', '营销')
    return done(levels(shop))
  },
  'MemLevel/GetMemLevelModel': ({ id }, visit) => {
    const { shop } = needs(visit, '营业', '会员')
    // An unknown level goes out as null, so the data field stays in the JSON, which would drop
    // undefined.
    return done({ data: levelById(shop, id) ?? null })
  },
  'MemLevel/SaveMemLeve': (save, visit) => {
    // A filled MemLevel_ID means a change, zero or none a new level; each has its own right.
    needs(visit, save.MemLevel_ID ? '修改等级' : '新增等级')
    saveLevel(visit, save)
    return done(1)
  },
  'MemLevel/MemLevelDelete': ({ ID }, visit) => {
    needs(visit, '删除等级')
    deleteLevel(visit, ID)
    return done({ status: 1 as const })
  },
  'MemLevel/AllowSelectList': ({ id }, visit) => {
    const { shop } = needs(visit, '会员级别')
    // Leaves out the asking level: for id 2 of levels 1, 2 and 3, the answer holds 1 and 3.
    return done({ data: levels(shop).filter(({ Id }) => Id !== id) })
  },
  'MemLevel/SaveMemUpLevel': (plan, visit) => {
    needs(visit, '会员级别')
    return done({ status: savePlan(visit, plan) ? (1 as const) : (-2 as const) })
  }
}
