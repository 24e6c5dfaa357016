import type { SmsTemplate } from '../../../contract'

/** What can be switched on each template, by its `Id`. */
export type Switches = Record<number, Pick<SmsTemplate, 'IsAble' | 'IsAddAddress'>>

export const switchesOf = (templates: readonly SmsTemplate[]): Switches =>
  Object.fromEntries(templates.map(({ Id, IsAble, IsAddAddress }) => [Id, { IsAble, IsAddAddress }]))

/** The templates whose switches stand otherwise than they were stored, whole and as they are now. */
export const changedTemplates = (templates: readonly SmsTemplate[], switches: Switches) =>
  templates
    .filter(({ Id, IsAble, IsAddAddress }) => {
      const now = switches[Id]
      return now && (now.IsAble !== IsAble || now.IsAddAddress !== IsAddAddress)
    })
    .map(template => ({ ...template, ...switches[template.Id] }))
