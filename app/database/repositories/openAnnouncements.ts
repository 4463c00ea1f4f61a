import { nowInSeconds } from "../../core/time";
import type { SqlValue } from "../../platform/sqlite";

/**
 * The condition under which an announcement is shown to a person now: it is for everybody or for a role of theirs, it
 * runs, and they have not completed it. One without an end never runs. Nobody sees what is for everybody.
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
