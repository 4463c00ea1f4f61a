import { nowInSeconds } from "../../core/time";
import type { SqlValue } from "../../platform/sqlite";

/**
 * SQL for the announcements to show to a person now: those for everybody or for one of the person's roles, which have
 * begun, have not ended, and which the person hasn't completed. One without an end is never shown. When nobody is
 * signed in, those for everybody remain.
 */
export function openAnnouncementSql(
  personId: string | null,
  { showsCompleted = false }: { readonly showsCompleted?: boolean } = {},
): { readonly text: string; readonly values: readonly SqlValue[] } {
  const now = nowInSeconds();
  const isIncomplete = `id NOT IN (
    SELECT announcementId FROM AnnouncementConfirmation
    WHERE personId = ? AND completionTime IS NOT NULL AND announcementId IS NOT NULL)`;
  return {
    text: `active = 1 AND (startDate IS NULL OR startDate < ?) AND expirationDate > ?
      AND (shareAll = 1 OR id IN (
        SELECT shared.announcementId FROM AnnouncementHasGroup shared
        JOIN "Group" role ON role.id = shared.groupId AND role.active = 1
        JOIN Person_Has_Group member ON member.groupId = role.id AND member.active = 1
        WHERE shared.active = 1 AND member.personId = ?))
      AND ${showsCompleted ? "1" : isIncomplete}`,
    values: [now, now, personId, ...(showsCompleted ? [] : [personId])],
  };
}
