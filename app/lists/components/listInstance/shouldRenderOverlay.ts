import type { AssignablePerson } from "../../../items/state/lists";

interface Assignment {
  readonly assignedId: string | null | undefined;
  readonly canShareAll: boolean | null | undefined;
  readonly rolesAssigned: readonly { readonly id: string }[] | null | undefined;
  /** The person who is to get lists; null while nobody is chosen. */
  readonly selectedPerson: AssignablePerson | null;
}

/** Whether the chosen person can't get the list: somebody has it already, or the person's roles may not do it. */
export const shouldRenderOverlay = ({
  assignedId,
  canShareAll,
  rolesAssigned,
  selectedPerson,
}: Assignment): boolean => {
  if (!selectedPerson) return false;
  if (assignedId) return true;
  const roles = selectedPerson.roles ?? [];
  return !canShareAll && !rolesAssigned?.some(({ id }) => roles.some((role) => role.id === id));
};
