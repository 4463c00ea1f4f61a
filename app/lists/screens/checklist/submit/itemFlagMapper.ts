interface ItemFlag {
  readonly id: string;
  readonly name?: string | null;
  readonly symbol?: string | null;
}

interface FlaggedList {
  readonly listTemplate?: { readonly title?: string | null } | null;
  readonly itemResults?:
    | readonly (
        | {
            readonly itemTemplate?: { readonly text?: string | null } | null;
            readonly itemResultHasItemFlags?:
              | readonly ({ readonly itemFlag?: ItemFlag | null } | null)[]
              | null;
            /** Absent at the deepest level that the query asks for. */
            readonly subList?: FlaggedList | null;
          }
        | null
        | undefined
      )[]
    | null;
}

interface FlaggedItem {
  readonly title: string;
  /** The titles of the lists that lead to the item. */
  readonly description: string | null;
}

export interface FlagGroup extends ItemFlag {
  readonly items: FlaggedItem[];
}

/** Collects the flagged items of a list and its sub-lists, grouped by flag, in the order of the lists. */
export const itemFlagMapper = (
  list: FlaggedList | null | undefined,
  groups: Map<string, FlagGroup>,
  parentDescription = "",
  depth = 0,
): void => {
  const title = list?.listTemplate?.title ?? "";
  const path = parentDescription ? `${parentDescription} | ${title}` : title;
  const description = depth === 0 ? null : path;
  for (const item of list?.itemResults ?? []) {
    if (!item) continue;
    itemFlagMapper(item.subList, groups, description ?? "", depth + 1);
    for (const link of item.itemResultHasItemFlags ?? []) {
      const flag = link?.itemFlag;
      if (!flag) continue;
      const group = groups.get(flag.id) ?? { ...flag, items: [] };
      group.items.push({ title: item.itemTemplate?.text ?? "", description });
      groups.set(flag.id, group);
    }
  }
};
