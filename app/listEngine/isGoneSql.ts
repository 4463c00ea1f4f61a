/** SQL: whether a list was deleted, taken back or started over. */
export const isGoneSql = (list: string): string =>
  `(coalesce(${list}.active, 1) = 0 OR coalesce(${list}.serverDeleted, 0) = 1)`;
