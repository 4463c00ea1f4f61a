/*
 * Works out who may be given an item and hands the item to one of them. The drawer and the
 * shortcut for the person chosen last draw on the same list of allowed people, so neither offers
 * somebody the list is not meant for. A choice in the drawer is put in the store, which is where
 * the shortcut finds it on a later render.
 */
import { useDispatch, useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { useEmployees } from "../../../people/EmployeesContext";
import { useAssignItem } from "../../saving/useAssignItem";
import {
  type AssignablePerson,
  selectPreviousAssignmentPerson,
  setPreviousAssignmentPerson,
} from "../../state/lists";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import type { ItemMenuProps } from "./types";

type Template = NonNullable<ListInstanceRecord["listTemplate"]>;

/** The people who may do the list: those with one of its roles, or everybody. */
export const getAllowedEmployeesToAssign = <Person extends Pick<AssignablePerson, "roles">>(
  employees: readonly Person[],
  listTemplate: Pick<Template, "canShareAll" | "rolesAssigned"> | null | undefined,
): readonly Person[] => {
  // Sharing with all wins over the roles, which are then not looked at.
  if (listTemplate?.canShareAll) return employees;
  // Without a template or roles this set is empty, and nobody is allowed. With roles 1 and 2, a
  // person with roles 2 and 3 is kept, because one match is enough.
  const allowed = new Set(listTemplate?.rolesAssigned?.map(({ id }) => id));
  return employees.filter(({ roles }) => roles?.some(({ id }) => allowed.has(id)));
};

/** Assigns the item to a person who is chosen now, or to the one chosen last. */
export const useAssignment = ({ itemResult, listInstance }: ItemMenuProps) => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const assignItem = useAssignItem();
  const allowed = getAllowedEmployeesToAssign(useEmployees() ?? [], listInstance.listTemplate);
  const remembered = useSelector(selectPreviousAssignmentPerson);

  const assignItemCommit = (person: AssignablePerson) => assignItem(itemResult, person.id, "TEMPORARY");

  const selectAndAssignItem = async () => {
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Assign to..."),
      options: allowed.map((person) => ({ value: person.id, label: getFullName(person) })),
      selected: itemResult.itemAssignment?.assignedPerson?.id,
      searchable: true,
    });
    // When the drawer gives back no data, the id matches nobody, and both the store and the item
    // stay as they are.
    const person = allowed.find(({ id }) => id === data?.value);
    if (!person) return;
    // Remembered before the assignment is sent and without waiting for its outcome.
    dispatch(setPreviousAssignmentPerson(person));
    void assignItemCommit(person);
  };

  return {
    assignItemCommit,
    selectAndAssignItem,
    /** The person chosen last, if this list is for them too. */
    previousAssignee: allowed.some(({ id }) => id === remembered?.id) ? remembered : null,
  };
};
