/*
 * Gives the full name of a shift's person, or the translated "Not assigned" when there is none.
 */
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import type { FormattedShift } from "../../model/records";

export const getAssignee = ({ person }: Pick<FormattedShift, "person">): string =>
  person ? getFullName(person) : t("Not assigned");
