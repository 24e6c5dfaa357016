/*
 * Builds the plans by which one editor can load and save different texts. A listing's two texts
 * share textOfListing and differ in their template book, field names and endpoint; a template gets
 * its plan from templateIn. In each plan `load` turns stored HTML into the editor's form through
 * readHtml, and `save` turns it back through writeHtml. `save` sends nothing itself: it returns an
 * Operation for the caller to carry out.
 */
import type { ListingTemplate, Result } from '../../../contract'
import { resultOf, type Answered } from '../../core/accepted'
import type { Operation } from '../../core/carryOut'
import { post, RequestFailure } from '../../core/requests'
import { madeOnce } from '../../shared/form/madeOnce'
import { readHtml, writeHtml } from '../../shared/mall/html'

/** The texts that a supplier writes: those of a listing, and the templates that they begin with. */

export interface TypedText {
  name: string
  /** `Id` of the template that the text came from. */
  template: number | ''
  html: string
}

export interface TextPlan {
  title: string
  main: string
  /** Over the text. */
  heading?: string
  /** A template has a name; a listing's text may begin with a template. */
  isTemplate: boolean
  load: () => Promise<TypedText & { templates: readonly ListingTemplate[] }>
  save: (typed: TypedText) => Operation<Answered>
}

/** Both kinds of texts, each with its templates. */
export type TemplateBook = 'WareTemplate' | 'WareTemplateShouhuo'

/**
 * Always asks anew; templateIn relies on this to find a template and to count names.
 */
export const allTemplates = (book: TemplateBook) => resultOf(post(`${book}/WareGetTemplate`))

type StoredText = Result<'WareGoodsList/GetGoodTemplate'>[0]

/**
 * `read` picks this text's two fields from the stored record, and `send` must write the same two
 * back.
 */
function textOfListing(
  gId: number,
  book: TemplateBook,
  read: (stored: StoredText) => [template?: number | '', text?: string],
  send: (typed: TypedText) => Promise<Answered>
): TextPlan {
  // Kept for the life of one plan, so loading again asks only for the text. A failed request
  // leaves it unset and the next load tries again.
  let templates: readonly ListingTemplate[] | undefined
  return {
    title: '上架商品',
    main: '保存',
    heading: '商品详情模板',
    isTemplate: false,
    async load() {
      templates ??= await allTemplates(book)
      const ispei = book === 'WareTemplate' ? 0 : 1
      // The answer is a list of which only the first entry counts. When it is empty, the text
      // starts blank with no template chosen; a template Id of 0 also becomes ''.
      const [stored] = await resultOf(post('WareGoodsList/GetGoodTemplate', { ispei, gId }))
      const [template, text] = stored ? read(stored) : []
      return { name: '', template: template || '', html: readHtml(text), templates }
    },
    save: typed => ({ send: () => send(typed), doneBy: 'result above 0', otherwise: '保存失败' })
  }
}

/** What buyers read as "商品详情". */
export const descriptionOf = (Id: number) =>
  textOfListing(
    Id,
    'WareTemplate',
    ({ Templateid, Template }) => [Templateid, Template],
    ({ template, html }) =>
      post('WareGoodsList/WareSaveEidtTemplate', { Id, Templateid: template, Template: writeHtml(html) })
  )

/** What they read as "订购须知". */
export const notesOf = (Id: number) =>
  textOfListing(
    Id,
    'WareTemplateShouhuo',
    ({ Templateid_copy, Template_copy }) => [Templateid_copy, Template_copy],
    ({ template, html }) =>
      post('WareGoodsList/WareSaveEidtTemplate_copy', { Id, Templateid_copy: template, Template_copy: writeHtml(html) })
  )

const named = {
  WareTemplate: { title: '新增产品介绍模板' },
  WareTemplateShouhuo: { title: '新增售后服务模板', heading: '详情介绍' }
}

/** A new template, or one that is changed. */
export const templateIn = (book: TemplateBook, Id = 0): TextPlan => ({
  ...named[book],
  main: '确定',
  isTemplate: true,
  // Without an Id it starts blank and sends no request. Otherwise the template is looked up in the
  // whole book, and one that is gone raises a failure instead of opening as an empty text that
  // could be saved.
  async load() {
    if (!Id) return { name: '', template: '', html: '', templates: [] }
    const stored = (await allTemplates(book)).find(each => each.Id === Id)
    if (!stored) throw new RequestFailure(200, { message: '该模板已经被删除' })
    return { name: stored.TempName, template: '', html: readHtml(stored.html), templates: [] }
  },
  save({ name, html }) {
    // Trimmed once for both sending and counting: " Tea " is stored as "Tea" and must be counted
    // as "Tea".
    const TempName = name.trim()
    const send = () => post(`${book}/WareSaveTemplate`, { Id, TempName, html: writeHtml(html) })
    // How many templates bear this name now. Only a new template goes through madeOnce with it; a
    // changed one is sent directly, as its Id already says which record is meant.
    const count = async () => (await allTemplates(book)).filter(each => each.TempName === TempName).length
    const made = { about: `${book}/WareSaveTemplate`, name: `模板“${TempName}”`, listedIn: '模板设置' }
    return {
      ...(Id ? { send } : madeOnce(made, send, count)),
      cover: '加载中',
      doneBy: 'result above 0',
      otherwise: '失败'
    }
  }
})
