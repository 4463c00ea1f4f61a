/** Who is to do a list. */
export interface Recipients {
  /**
   * Decides which of the two fields below counts. The other one may still hold a value from an
   * earlier choice.
   */
  readonly choice: "anybody" | "onlyMe" | "specificPerson" | "specificRoles";
  readonly personId: string | null;
  readonly roleIds: readonly string[];
}

export const ANYBODY: Recipients = { choice: "anybody", personId: null, roleIds: [] };

/** False until the person or role is chosen. */
export const hasRecipient = ({ choice, personId, roleIds }: Recipients): boolean =>
  (choice !== "specificPerson" || personId !== null) && (choice !== "specificRoles" || roleIds.length > 0);

/**
 * Spreading `false` adds no key, so a person left over in `personId` isn't passed on once the
 * choice is `specificRoles`.
 */
export const toListRecipientData = ({ choice, personId, roleIds }: Recipients) => ({
  anybody: choice === "anybody",
  onlyMe: choice === "onlyMe",
  ...(choice === "specificPerson" && { specificPerson: personId === null ? [] : [personId] }),
  ...(choice === "specificRoles" && { specificRoles: roleIds }),
});
