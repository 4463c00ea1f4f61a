import type { SqlStatement } from "../../database";

/** Deeper than any real tree of lists; ends loops in damaged data. */
const LEVELS = 20;

/** SQL: the list below the item of a `link`. A follow-up that was planned is none, but a list by itself. */
export const JOIN_LIST_BELOW =
  "JOIN ListInstance list ON list.id = link.listInstanceId AND list.isTopLevel IS NOT 1";

/**
 * SQL: the lists that `seeds` selects and all lists above them, each after those below it, as they have to be counted.
 * A corrective action stands below the item that raised it.
 */
export const listsUpwards = (seeds: string, params: SqlStatement[1]): SqlStatement => [
  `WITH RECURSIVE up(id, level) AS (
    SELECT id, 0 FROM (${seeds})
    UNION ALL
    SELECT item.listInstanceId, up.level + 1 FROM up
    JOIN ItemResultSubListInstance link ON link.listInstanceId = up.id AND link.active = 1
    JOIN ItemResult item ON item.id = link.itemResultId
    WHERE up.level < ${LEVELS})
  SELECT id FROM up WHERE id IS NOT NULL GROUP BY id ORDER BY max(level), id`,
  params,
];

/** SQL: all lists below the items that `seeds` selects, deepest first. `isLinked` says which links count. */
export const listsDownwards = (
  seeds: string,
  params: SqlStatement[1],
  isLinked = "link.active = 1",
): SqlStatement => [
  `WITH RECURSIVE down(id, level) AS (
    SELECT list.id, 0 FROM ItemResultSubListInstance link ${JOIN_LIST_BELOW}
    WHERE ${isLinked} AND link.itemResultId IN (${seeds})
    UNION ALL
    SELECT list.id, down.level + 1 FROM down
    JOIN ItemResult item ON item.listInstanceId = down.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND ${isLinked} ${JOIN_LIST_BELOW}
    WHERE down.level < ${LEVELS})
  SELECT id FROM down WHERE id IS NOT NULL GROUP BY id ORDER BY max(level) DESC, id`,
  params,
];
