import { ALLERGY_LABEL_ID, CUSTOM_LABEL_ID, DATE_UTILITY_ID, USE_FIRST_LABEL_ID } from "./equipment";
import { matchesSearch } from "./text/search";
import { t } from "./translator";

/** The names of the application's own labels, which are stored in English. */
const NAMES: Readonly<Record<string, () => string>> = {
  [ALLERGY_LABEL_ID]: () => t("Allergy Alert"),
  [USE_FIRST_LABEL_ID]: () => t("Use First"),
  [DATE_UTILITY_ID]: () => t("Date..."),
  [CUSTOM_LABEL_ID]: () => t("Custom text..."),
};

export const getLabelName = ({ id, name }: { readonly id: string; readonly name?: string | null }): string =>
  NAMES[id]?.() ?? name ?? "";

/** The global ids of the application's own labels that a search finds by the names that people read now. */
export const findOwnLabels = (search: string): readonly string[] =>
  Object.keys(NAMES).filter((id) => matchesSearch(getLabelName({ id }), search));
