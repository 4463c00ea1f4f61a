import { type Named, getFullName as getGivenName } from "../core/text/names";
import { t } from "../core/translator";

/** Notes and orders outlive the people who wrote them. */
export const getFullName = (person: Named | null | undefined): string =>
  person ? getGivenName(person) : t("Inactive Person");
