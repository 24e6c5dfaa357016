/** The tables of an answer by their names; one that is missing has no rows. */
export function tablesOf<Tables extends object>(answer: unknown, ...names: (keyof Tables & string)[]): Tables {
  const given = (answer ?? {}) as Record<string, unknown>
  return Object.fromEntries(names.map(name => [name, Array.isArray(given[name]) ? given[name] : []])) as Tables
}
