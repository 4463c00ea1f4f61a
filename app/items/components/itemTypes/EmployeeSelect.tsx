/*
 * Shows the chosen person on a button and opens a selector in a portal when it is pressed. The
 * saved person is matched by id against the valid employees from the context, and a new choice
 * goes back through `commit` as a `resultId`.
 */
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { getFullNameReversed } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { useEmployees } from "../../../people/EmployeesContext";
import { EmployeeSelectorContainer, getValidEmployees } from "../../../people/EmployeeSelectorContainer";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment EmployeeSelect_itemResult on ItemResult {
    resultPerson {
      id
      firstName
      lastName
    }
  }
`;

/** Answers with one of the location's people. */
export const EmployeeSelect = ({
  itemResult,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const { showPortal } = usePromisePortal();
  const employees = useEmployees();
  const saved = itemResult.resultPerson;
  // Stays undefined when nothing is saved or when the saved person isn't among the valid
  // employees.
  const chosen = getValidEmployees(employees).find(({ id }) => id === saved?.id);
  // The saved answer has the name until the people have been read, and of those who have left since a list was submitted.
  const shown = chosen ?? (employees?.length && !isReadOnly ? null : saved);
  // An open list with employees at hand gives null for a saved person who is no longer valid, so
  // the button asks for a new choice.
  const label = shown ? getFullNameReversed(shown) : t("Select Person");
  return (
    <ItemTypeButton
      leadingIcon={chosen ? undefined : "account"}
      label={label}
      accessibilityLabel={`${promptText} ${label}`}
      aria-busy={isSaving}
      outlined={!saved}
      disabled={isReadOnly}
      onPress={() =>
        showPortal(EmployeeSelectorContainer, {
          onChange: ({ value }) => commit({ resultId: value }),
        })
      }
    />
  );
};
