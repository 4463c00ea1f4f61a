/** An option of a filter. */
export interface Option {
  readonly id: string;
  readonly label: string;
}

interface Named {
  readonly id: string;
  readonly name?: string | null;
}

export const toOption = ({ id, name }: Named): Option => ({ id, label: name ?? "" });

/** Chosen options first, both groups by name. */
export const sortBySelectedOptions = (
  options: readonly Option[],
  selected: readonly string[],
): readonly Option[] =>
  options.toSorted(
    (one, other) =>
      Number(selected.includes(other.id)) - Number(selected.includes(one.id)) ||
      one.label.localeCompare(other.label),
  );

interface Texts {
  readonly all: string;
  readonly getCount: (selectedCount: number) => string;
}

/** Says in a few words what is chosen. */
export const getSelectionText = (
  options: readonly Option[],
  selected: readonly string[],
  { all, getCount }: Texts,
): string => {
  const count = selected.length;
  if (count === 1 && options.length === 0) return "";
  const only = count === 1 && options.find(({ id }) => id === selected[0]);
  if (only) return only.label;
  // A choice that no longer exists counts too, since it still filters.
  const isPart = count === 1 || (count > 1 && count !== options.length);
  return isPart ? getCount(count) : all;
};

interface ItemOption {
  readonly parentId?: string | null;
  readonly value?: string | null;
}

interface TemplateProperty {
  readonly optionSet?: { readonly itemOptions?: readonly ItemOption[] | null } | null;
}

type PropertyKey = "priorityTemplateProperty" | "statusTemplateProperty";
type Template = { readonly [Key in PropertyKey]?: TemplateProperty | null };

/** For each value in capitals, the ids of the options that have it, in all templates. */
export type OptionGroups = ReadonlyMap<string, readonly string[]>;

/**
 * Groups the priorities or statuses of all templates by name: each template has its own, but people take equal names
 * for one.
 */
export const getPriorityOrStatusOptions = (
  templates: readonly Template[],
  key: PropertyKey,
): OptionGroups => {
  const groups = new Map<string, readonly string[]>();
  for (const { parentId, value } of templates.flatMap(
    (template) => template[key]?.optionSet?.itemOptions ?? [],
  )) {
    if (!parentId || !value) continue;
    const name = value.toUpperCase();
    groups.set(name, [...new Set([...(groups.get(name) ?? []), parentId])]);
  }
  return groups;
};

export const getSelectedItemOptionIds = (groups: OptionGroups, names: readonly string[]): readonly string[] =>
  names.flatMap((name) => groups.get(name) ?? []);

export const getSelectedGroups = (groups: OptionGroups, ids: readonly string[]): readonly string[] =>
  [...groups.keys()].filter((name) => groups.get(name)?.some((id) => ids.includes(id)));
