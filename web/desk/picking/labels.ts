import type { GoodsLabel } from '../../../contract'

/** Labels of which one at most is chosen. */
export interface LabelGroup {
  name: string
  labels: { Id: number; Label_name: string; selected: boolean }[]
}

/** The labels by their groups, in the order of the rows, with those of the given names selected. */
export function groupLabels(rows: readonly GoodsLabel[], chosen: string): LabelGroup[] {
  const names = chosen.split(',')
  const groups = new Map<string, LabelGroup>()
  for (const { Id, Label_name, p_Label_name, ParentId } of rows) {
    if (Id === null) continue
    const key = `${ParentId} ${p_Label_name}`
    const group = groups.get(key) ?? { name: p_Label_name, labels: [] }
    groups.set(key, group)
    group.labels.push({ Id, Label_name, selected: names.includes(Label_name) })
  }
  return [...groups.values()]
}

/** Selects a label in the place of the others of its group. */
export const selectLabel = (groups: readonly LabelGroup[], chosen: LabelGroup, id: number): LabelGroup[] =>
  groups.map(group =>
    group === chosen
      ? { ...group, labels: group.labels.map(label => ({ ...label, selected: label.Id === id })) }
      : group
  )

export const selectedNames = (groups: readonly LabelGroup[]) =>
  groups
    .flatMap(({ labels }) => labels.filter(({ selected }) => selected))
    .map(({ Label_name }) => Label_name)
    .join(',')
