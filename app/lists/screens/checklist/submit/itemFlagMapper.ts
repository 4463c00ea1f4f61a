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
            /** Absent at the deepest level that was asked for. */
            readonly subList?: FlaggedList | null;
          }
        | null
        | undefined
      )[]
    | null;
}

interface FlaggedItem {
  readonly title: string;
  /** The lists through which one comes to it. */
  readonly description: string | null;
}

export interface FlagGroup extends ItemFlag {
  readonly items: FlaggedItem[];
}

/** Adds the flagged items of a list and of all lists below it, by flag, in the order in which people come to them. */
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
