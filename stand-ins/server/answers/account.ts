/*
 * Answers for the operator's own name and password, the shop's messages and notices, and its
 * applications with their photos. Handlers take the operator and shop from the visit and leave
 * what is saved in the books, where the next request finds it. Photos arrive apart from the forms,
 * so either may come first.
 */
import type { AccountEndpoints, MerchantPictureKind } from '../../../contract'
import { applications, merchantApplication, saveMerchant, saveSales, saveSupplier } from '../books/applications'
import { messages } from '../books/messages'
import { handleNotice, handleNotices, unhandled } from '../books/notices'
import { timeText } from '../clock'
import { done, refuse } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { formIn, pictureIn } from './uploads'

const boughtMessages = 2000

/** For answers that say in `message` what became of it. */
const told = (message: string) => ({ ...done(null), message })

export const accountAnswers: Answers<AccountEndpoints> = {
  'Master/FindCurrentMaster': (_ask, { operator }) =>
    done({ MasterName: operator.MasterName, MasterAccount: operator.account }),
  'Master/EditMyPwd': ({ OldPwd, Password }, { operator }) => {
    // Both checks come before the assignment and rely on refuse not returning; otherwise the
    // password would change all the same.
    if (OldPwd !== operator.password) refuse('旧密码不正确')
    if (!Password) refuse('密码不得为空！')
    operator.password = Password
    return done('修改成功')
  },
  'SmsSend/Get_SmsNumber': (_ask, { shop }) => {
    const SmsNum = messages(shop).length
    // With 150 messages sent, 1850 are left; past 2000 it stays at 0 instead of going negative.
    return done({ SmsNum, MessageNumber: Math.max(0, boughtMessages - SmsNum) })
  },

  'Tea/GetSmsList_All': (ask, { shop }) => {
    // Only unhandled notices are fetched, which is why State can be a fixed 0 below.
    const found = unhandled(shop, ask.Type)
    return done(
      pageOf(
        found.map(({ Id, at, SmsContent }) => ({ Id, State: 0, SmsContent, CreateTime: timeText(at) })),
        ask
      )
    )
  },
  'Tea/UpdateSmsList': ({ Id }, { shop }) => {
    handleNotice(shop, Id)
    return done(null)
  },
  'Tea/UpdateSmsListall': (_ask, { shop }) => {
    handleNotices(shop)
    return done(null)
  },

  'LakalaMer/Get': (_ask, { shop }) => done(merchantApplication(shop)),
  'LakalaMer/File': ({ Kind }, { shop }) => done(applications(shop).pictures.get(Kind) ?? refuse('照片不存在')),
  'LakalaMer/Upload': async (sent, { shop }) => {
    const form = await formIn(sent)
    const picture = await pictureIn(form)
    // An unusable picture is answered with code 0 before anything is stored, so an earlier photo
    // of that kind stays.
    if (!picture) return { code: '0', message: '只能上传 2MB 以内的 jpg 或 png 照片' }
    applications(shop).pictures.set(String(form.get('kind')) as MerchantPictureKind, picture)
    return told('已上传')
  },
  'LakalaMer/Save': (form, { shop }) => {
    saveMerchant(shop, form)
    // Read back after saving, so the page gets the application as the books now hold it. Draft and
    // submission differ here in the message alone.
    return { code: '1', result: merchantApplication(shop), message: form.Submit ? '已提交，等待审核' : '草稿已保存' }
  },

  'ServiceHook/Get': (_ask, { shop }) => {
    // A photo without a form gives just HasLicense true, a form without a photo has it false, and
    // with neither Supplier is null.
    const { sales, supplier, license } = applications(shop)
    return done({
      Sales: sales,
      // a photo may be there before its application
      Supplier: license || supplier ? { ...supplier, HasLicense: license !== undefined } : null
    })
  },
  'ServiceHook/File': (_ask, { shop }) => done(applications(shop).license ?? refuse('照片不存在')),
  'ServiceHook/UploadLicense': async (sent, { shop }) => {
    const picture = await pictureIn(await formIn(sent))
    if (!picture) return { code: '0', message: '只能上传 2MB 以内的 jpg 或 png 照片' }
    applications(shop).license = picture
    return told('已上传')
  },
  'ServiceHook/SaveSales': (form, { shop }) => {
    saveSales(shop, form)
    return told('提交成功，客服会尽快联系您')
  },
  'ServiceHook/SaveSupplier': (form, { shop }) => {
    saveSupplier(shop, form)
    return told('提交成功，等待审核')
  }
}
