import { sql } from "../../../app/graphql/execution/sql";
import { writeTogether } from "../changes";
import { type LocatedRow, rowOf, type ServerContext } from "../context";

/** Context to carry out the same request at another location of the company. */
export function at(context: ServerContext, locationId: string): ServerContext {
  if (locationId === context.locationId) return context;
  const home = rowOf(locationId);
  return {
    ...context,
    locationId,
    query: (statement, row = home) => context.query(statement, row),
    database: (row: LocatedRow = home) => context.database(row),
  };
}

/** All locations of the company, the one that asks first. */
export const everywhere = (context: ServerContext): readonly ServerContext[] => [
  context,
  ...context.locationIds.filter((id) => id !== context.locationId).map((id) => at(context, id)),
];

/** The rows of the locations themselves. */
export const locationsOf = (places: readonly ServerContext[]): readonly LocatedRow[] =>
  places.flatMap((there) => there.query(sql`SELECT * FROM Location WHERE id = ${there.locationId}`));

/** Finds something that a request names, and its location, since people also ask for what belongs to another one. */
export function findAnywhere<Found>(
  context: ServerContext,
  find: (there: ServerContext) => Found | null | undefined,
): { readonly there: ServerContext; readonly found: Found } | null {
  for (const there of everywhere(context)) {
    const found = find(there);
    if (found != null) return { there, found };
  }
  return null;
}

/**
 * Writes at another location in a transaction of its own. Do it last: it stays written even if something here fails
 * afterwards.
 */
export const writeAt = <Result>(context: ServerContext, there: ServerContext, write: () => Result): Result =>
  there.locationId === context.locationId ? write() : writeTogether(there, write);
