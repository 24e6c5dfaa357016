import type { LevelsEndpoints } from '../../../contract'
import { levelById, levels, saveLevel, savePlan } from '../books/levels'
import { deleteLevel } from '../books/members'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const levelsAnswers: Answers<LevelsEndpoints> = {
  'MemLevel/LevelSelectList': (_ask, visit) => {
    const { shop } = needs(visit, '0', '1', '2', '3:2', '5')
    return done(levels(shop))
  },
  'MemLevel/GetMemLevelModel': ({ id }, visit) => {
    const { shop } = needs(visit, '0', '1')
    return done({ data: levelById(shop, id) ?? null })
  },
  'MemLevel/SaveMemLeve': (save, visit) => {
    needs(visit, save.MemLevel_ID ? '1:2:1' : '1:2:0')
    saveLevel(visit, save)
    return done(1)
  },
  'MemLevel/MemLevelDelete': ({ ID }, visit) => {
    needs(visit, '1:2:2')
    deleteLevel(visit, ID)
    return done({ status: 1 as const })
  },
  'MemLevel/AllowSelectList': ({ id }, visit) => {
    const { shop } = needs(visit, '1:2')
    return done({ data: levels(shop).filter(({ Id }) => Id !== id) })
  },
  'MemLevel/SaveMemUpLevel': (plan, visit) => {
    needs(visit, '1:2')
    return done({ status: savePlan(visit, plan) ? (1 as const) : (-2 as const) })
  }
}
