/** A room or a category that the shop has no more says so; a chart has room for its name alone. */
export const placeName = (name: string, isDeleted: boolean) => (isDeleted ? `(${name})已删除` : name)
