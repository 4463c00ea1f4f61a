/**
 * Decides whether a person may see the score of a list. The list must count for scoring, and then
 * either of two ways is enough: the template shows scores to whoever the list is for, or to roles
 * that manage it. A missing or null setting counts as no.
 */
interface Role {
  readonly id: string;
}

/** A list as screens query it. Ids are global ids. */
export interface ScoredList {
  readonly shouldUseForScoring?: boolean | null;
  readonly assignedPerson?: { readonly id: string } | null;
  readonly listTemplate?: {
    readonly assignedCanSeeScore?: boolean | null;
    readonly manageCanSeeScore?: boolean | null;
    readonly canShareAll?: boolean | null;
    readonly listPermissions?:
      | readonly ({
          readonly role?: Role | null;
          readonly hasPermissionComplete?: boolean | null;
          readonly hasPermissionManage?: boolean | null;
        } | null)[]
      | null;
  } | null;
}

/**
 * A grant without a role matches nobody, since undefined equals no role id.
 */
const hasPermission = (
  { listTemplate }: ScoredList,
  roles: readonly Role[],
  permission: "hasPermissionComplete" | "hasPermissionManage",
): boolean =>
  (listTemplate?.listPermissions ?? []).some(
    (granted) => granted?.[permission] && roles.some(({ id }) => id === granted.role?.id),
  );

/** Whether the list is assigned to the person, or to nobody and the person's roles may complete it. */
const isAuthPersonAssigned = (
  list: ScoredList,
  authedPersonId: string | null | undefined,
  authedPersonRoles: readonly Role[],
): boolean => {
  if (!authedPersonId) return false;
  // An assignment shuts out everybody else: on a list assigned to p1, p2 gets false here even if
  // canShareAll is set.
  if (list.assignedPerson) return list.assignedPerson.id === authedPersonId;
  return (
    Boolean(list.listTemplate?.canShareAll) || hasPermission(list, authedPersonRoles, "hasPermissionComplete")
  );
};

const isAuthPersonManaging = (list: ScoredList, authedPersonRoles: readonly Role[]): boolean =>
  hasPermission(list, authedPersonRoles, "hasPermissionManage");

export function shouldDisplayScore(
  list: ScoredList,
  authedPersonId: string | null | undefined,
  authedPersonRoles: readonly Role[],
): boolean {
  // Comes before the permissions, so not even a manager sees a score on a list that is not scored.
  if (!list.shouldUseForScoring) return false;
  const { assignedCanSeeScore, manageCanSeeScore } = list.listTemplate ?? {};
  return (
    (Boolean(assignedCanSeeScore) && isAuthPersonAssigned(list, authedPersonId, authedPersonRoles)) ||
    (Boolean(manageCanSeeScore) && isAuthPersonManaging(list, authedPersonRoles))
  );
}
