/*
 * Writes the short texts that tell which people or templates a filter has chosen. Each exported
 * text function first deals with its own sign for no choice, which is an empty array for people
 * and ALL for templates. The rest goes to `describe`, which looks up the ids among the given rows.
 */
import { getFullName } from "../../../../core/text/names";
import { getAbbreviatedDelimitedList } from "../../../../core/text/text";
import { t } from "../../../../core/translator";
import { ALL } from "../../../../items/navigation/historyFilters";

interface Person {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}

interface Template {
  readonly id: string;
  readonly title?: string | null;
}

export const getTemplateTitle = ({ title }: Template): string => title ?? "";

/** Names up to two of the chosen ones. People who have left since are not in `items` and not named. */
const describe = <Item extends { readonly id: string }>(
  items: readonly Item[],
  selectedIds: readonly string[],
  nameOf: (item: Item) => string,
): string => {
  // Names keep the order in which they were chosen, not that of `items`.
  const names = selectedIds.flatMap((selected) => {
    const item = items.find(({ id }) => id === selected);
    return item ? [nameOf(item)] : [];
  });
  // With no name found, the ids are counted instead: two chosen ids that are both missing from
  // `items` give "2 selected".
  return names.length === 0
    ? t("%{count} selected", { count: selectedIds.length })
    : getAbbreviatedDelimitedList(names, 2);
};

export const getPeopleSelectionText = (
  employees: readonly Person[],
  selectedPersonIds: readonly string[],
): string =>
  selectedPersonIds.length === 0 ? t("None") : describe(employees, selectedPersonIds, getFullName);

export const getTemplateSelectionText = (
  listTemplates: readonly Template[],
  selectedTemplateIds: readonly string[],
): string =>
  selectedTemplateIds.includes(ALL)
    ? t("None")
    : describe(listTemplates, selectedTemplateIds, getTemplateTitle);
