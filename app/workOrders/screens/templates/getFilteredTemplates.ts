import { matchesSearch } from "../../../core/text/search";

interface Template {
  readonly name?: string | null;
  readonly properties?: readonly unknown[] | null;
}

/**
 * The templates with this text in their name. Those without properties are left out, since their work orders would be
 * empty.
 */
export const getFilteredTemplates = <T extends Template>(
  templates: readonly T[],
  search: string,
): readonly T[] =>
  templates.filter(({ name, properties }) => properties?.length && matchesSearch(name, search));
