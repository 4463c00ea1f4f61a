import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { useEmployees } from "../../people/EmployeesContext";
import { DetailsRow } from "./DetailsRow";

/** Tells managers for whom they enter something: they may come back to it days later. */
export const ActingAs = ({ personId }: { readonly personId: string }) => {
  const person = useEmployees()?.find(({ id }) => id === personId);
  return <DetailsRow label={t("Acting as")} value={getFullName(person)} />;
};
