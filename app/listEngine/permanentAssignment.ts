/**
 * SQL: who has an item in all its lists, as the id of the assignment. `parentId` is the column that names the item. Of
 * several assignments, which devices made without hearing of each other, the latest counts, also when it was taken away.
 */
export const permanentAssignmentOf = (parentId: string): string =>
  `(SELECT iif(active = 1 AND persist = 1, id, NULL) FROM ItemAssignment WHERE itemTemplateId = ${parentId}
    ORDER BY updateTime DESC, active DESC, id LIMIT 1)`;
