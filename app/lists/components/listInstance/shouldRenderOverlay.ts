import type { AssignablePerson } from "../../../items/state/lists";

interface Assignment {
  readonly assignedId: string | null | undefined;
  readonly canShareAll: boolean | null | undefined;
  readonly rolesAssigned: readonly { readonly id: string }[] | null | undefined;
  /** Whom the lists are to be assigned to; null while nobody is chosen. */
  readonly selectedPerson: AssignablePerson | null;
}

/** A list goes to nobody who may not do it, and to nobody else once it has somebody. */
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
