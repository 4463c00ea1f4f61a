import { raw, type Sql, sql } from "../execution/sql";

// Sections and corrective actions hang on an item of the list above them, at any depth, and people get to them from there.
// CROSS JOIN keeps SQLite from going through all lists.

/** A follow-up that was planned stands among the other lists. */
const HANGS_ON_ITEM = raw(`link.itemResultId = above.id AND link.listInstanceId = below.id AND link.active = 1
  AND below.isTopLevel = 0`);

/** Sections may be hidden, or started over. */
const IS_SHOWN = raw("below.active = 1 AND above.active = 1 AND coalesce(above.isDisplayed, 1) <> 0");

/** The ids of these lists and of all below them. */
export const withListsBelow = (lists: Sql, { onlyShown }: { readonly onlyShown: boolean }): Sql => sql`
  WITH RECURSIVE tree(id) AS (${lists}
    UNION SELECT below.id FROM tree CROSS JOIN ItemResult above ON above.listInstanceId = tree.id
      CROSS JOIN ItemResultSubListInstance link CROSS JOIN ListInstance below
      WHERE ${HANGS_ON_ITEM} AND ${onlyShown ? IS_SHOWN : 1})
  SELECT id FROM tree`;

/** The ids of these lists and of all from which people get there. */
export const withListsAbove = (lists: Sql): Sql => sql`
  WITH RECURSIVE way(id) AS (${lists}
    UNION SELECT above.listInstanceId FROM way CROSS JOIN ListInstance below ON below.id = way.id
      CROSS JOIN ItemResultSubListInstance link CROSS JOIN ItemResult above
      WHERE ${HANGS_ON_ITEM} AND ${IS_SHOWN})
  SELECT id FROM way`;
