/*
 * Serves the text message pages: templates and their switches, the history of messages sent, and
 * the members who can be chosen for a bulk message. Both lists take their search fields out of the
 * ask and hand the rest on to pageOf.
 */
import type { MessagesEndpoints } from '../../../contract'
import { members } from '../books/members'
import { messages, switchTemplates, templates } from '../books/messages'
import { timeText } from '../clock'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

export const messagesAnswers: Answers<MessagesEndpoints> = {
  'SysSetup/GetAllSysTemp': (_ask, visit) => {
    const { shop } = needs(visit, '查看短信模板')
    return done(templates(shop))
  },
  'SysSetup/UpdateTemp': ({ _list }, visit) => {
    needs(visit, '查看短信模板')
    return done(switchTemplates(visit.shop, _list))
  },
  'SmsSend/Get_SmsHis': ({ sdt, edt, searchKey, ...ask }, visit) => {
    const { shop } = needs(visit, '短信发送记录')
    // Reversed after filtering, so the order of the books is turned round before paging. An empty
    // searchKey keeps every number.
    const found = messages(shop)
      .filter(({ at }) => isFromTo(shop, at, sdt, edt))
      .filter(({ Mobile }) => Mobile.includes(searchKey))
      .reverse()
      .map(({ at, Mobile, TempName, text, State }) => ({
        ...{ Mobile, TempName, State },
        Contentsms: text,
        CreateTime: timeText(at)
      }))
    return done(pageOf(found, ask))
  },
  'SysSetup/GetModels': (_ask, visit) => {
    const { shop } = needs(visit, '短信管理')
    // Splits the templates by TempType, type 1 into ds and type 2 into ds2.
    const of = (type: number) => templates(shop).filter(({ TempType }) => TempType === type)
    return done({ ds: of(1), ds2: of(2) })
  },
  'Member/GetMemListSms': ({ CardName: key, ...ask }, visit) => {
    const { shop } = needs(visit, '批量发送')
    // Searches card number and mobile, although the key arrives in the field CardName.
    const found = members(shop)
      .filter(({ CardID, Mobile }) => CardID.includes(key) || Mobile.includes(key))
      .map(({ Id, CardID, CardName, Mobile }) => ({ Id, CardID, CardName, Mobile }))
    return done(pageOf(found, ask))
  }
}
