/** The texts of a form lose the blanks around them when it is read, not while somebody types. */
export const readTexts = <Form extends object>(form: Form) =>
  Object.fromEntries(
    Object.entries(form).map(([field, value]) => [field, typeof value === 'string' ? value.trim() : value])
  ) as Form
