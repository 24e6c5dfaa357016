import type { ParametersEndpoints, SystemParameters } from '../../../contract'
import { parameters } from '../books/parameters'
import { done } from '../visit'
import type { Answers } from './index'

export const parametersAnswers: Answers<ParametersEndpoints> = {
  'SystemSetup/SFirst': (_ask, { shop }) => done(parameters(shop).record),
  'SystemSetup/SaveSysArgument': ({ allstring }, { shop }) => {
    parameters(shop).record = JSON.parse(allstring) as SystemParameters
    return done(1)
  }
}
