import { useCallback } from "react";
import { useEmployees } from "../../people/EmployeesContext";
import { type MentionedPerson, renderMentionNames } from "./mentions";

/** Gives the function that names the people in a stored text. It changes with them. */
export const useRenderMentionNames = (formatter?: (person: MentionedPerson) => string) => {
  const employees = useEmployees();
  return useCallback(
    (text: string | null | undefined) => renderMentionNames(text, employees, formatter),
    [employees, formatter],
  );
};
