interface Template {
  readonly name?: string | null;
  readonly properties?: readonly unknown[] | null;
}

/** Those with that in their name. One without properties would make an empty work order, and is never offered. */
export const getFilteredTemplates = <T extends Template>(
  templates: readonly T[],
  search: string,
): readonly T[] => {
  const searched = search.trim().toLowerCase();
  return templates.filter(
    ({ name, properties }) => properties?.length && (name ?? "").toLowerCase().includes(searched),
  );
};
