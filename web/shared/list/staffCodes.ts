import { root } from '../../core/root'

/** The staff for a `ChoiceFilter`. */
export const staffById = () => root.stafflist.map(({ Id, MasterName }) => [Id, MasterName] as const)

/** The same where the server keeps names. Two of one name are one choice. */
export const staffByName = () =>
  [...new Set(root.stafflist.map(({ MasterName }) => MasterName))].map(name => [name, name] as const)
