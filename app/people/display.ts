import { type Named, getFullName as getGivenName } from "../core/text/names";
import { t } from "../core/translator";

/** The person may be missing: notes and orders stay after their author was deleted. */
export const getFullName = (person: Named | null | undefined): string =>
  person ? getGivenName(person) : t("Inactive Person");
