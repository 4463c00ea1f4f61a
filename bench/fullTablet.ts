import { entities } from "../app/database/entities";
import { quoteName, quoteNames } from "../app/database/sql";

/** The columns that name a row in what a tablet gathers. Each copy has names of its own. */
const NAMES = {
  ListInstance: ["id", "rootListInstanceId"],
  ItemResult: ["id", "listInstanceId"],
  ItemResultSubListInstance: ["id", "itemResultId", "listInstanceId"],
  DateCodeLabel: ["id"],
} as const;

/**
 * SQL that fills a tablet, or the server from which it gets its rows: with so many copies of each row. What belongs together
 * does so in each copy, too.
 */
export function copyRowsSql(table: keyof typeof NAMES, times: number): string {
  const own: readonly string[] = NAMES[table];
  const columns = entities[table].columns.map(({ name }) => name);
  const values = columns.map((name) =>
    own.includes(name) ? `substr(${name}, 1, 24) || printf('%08x', number)` : quoteName(name),
  );
  return `WITH RECURSIVE copy(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM copy LIMIT ${times})
    INSERT INTO ${quoteName(table)} (${quoteNames(columns)}) SELECT ${values.join()} FROM copy, ${quoteName(table)}`;
}
