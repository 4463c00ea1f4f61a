import { ALLERGY_LABEL_ID, CUSTOM_LABEL_ID, DATE_UTILITY_ID, USE_FIRST_LABEL_ID } from "../../core/equipment";
import { t } from "../../core/translator";

/** The names of the application's own labels, which are stored in English. */
const NAMES: Readonly<Record<string, () => string>> = {
  [ALLERGY_LABEL_ID]: () => t("Allergy Alert"),
  [USE_FIRST_LABEL_ID]: () => t("Use First"),
  [DATE_UTILITY_ID]: () => t("Date..."),
  [CUSTOM_LABEL_ID]: () => t("Custom text..."),
};

export const getLabelName = ({ id, name }: { readonly id: string; readonly name?: string | null }): string =>
  NAMES[id]?.() ?? name ?? "";
