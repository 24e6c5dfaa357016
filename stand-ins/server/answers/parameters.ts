/*
 * Reads and replaces a shop's system parameters, which are kept as one record.
 */
import type { ParametersEndpoints, SystemParameters } from '../../../contract'
import { parameters } from '../books/parameters'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const parametersAnswers: Answers<ParametersEndpoints> = {
  'SystemSetup/SFirst': (_ask, visit) => {
    const { shop } = needs(visit, '营业设置')
    return done(parameters(shop).record)
  },
  'SystemSetup/SaveSysArgument': ({ allstring }, visit) => {
    needs(visit, '营业设置')
    // The new record replaces the old one whole, so a field missing from the text is gone
    // afterwards. Text that is not JSON throws before the assignment.
    parameters(visit.shop).record = JSON.parse(allstring) as SystemParameters
    return done(null)
  }
}
