import { parseGlobalId } from "../../app/graphql/execution/ids";
import { rowsOf } from "../../app/graphql/execution/selection";
import { raw, type Sql, sql } from "../../app/graphql/execution/sql";
import type { FieldAnswer, LocatedRow, ServerContext } from "./context";

const ROW = raw("found");

/** The rows of a type, as the mappings know it, for which a condition holds. */
export const rowsWhere = (
  context: ServerContext,
  typeName: string,
  where: (row: Sql) => Sql,
  from?: LocatedRow,
): Promise<readonly LocatedRow[]> =>
  context.query(sql`SELECT ${ROW}.* FROM ${raw(rowsOf(typeName, ROW))} WHERE ${where(ROW)}`, from);

/** The row that the argument `id` names. */
export const rowById =
  (typeName: string): FieldAnswer =>
  async (_, { id }: { readonly id?: string | null }, context) => {
    const [row] = await rowsWhere(context, typeName, (found) => sql`${found}.id = ${parseGlobalId(id)}`);
    return row ?? null;
  };

/** The row that a column of the source names. */
export const rowNamedBy =
  (typeName: string, column: string): FieldAnswer =>
  async (source, _, context) => {
    const [row] = await rowsWhere(
      context,
      typeName,
      (found) => sql`${found}.id = ${source[column] ?? null}`,
      source,
    );
    return row ?? null;
  };

/** That of the location that asks. */
export const zoneOf = async (context: ServerContext): Promise<string> => {
  const [location] = await context.query(sql`SELECT timezone FROM Location WHERE id = ${context.locationId}`);
  return String(location?.timezone ?? "UTC");
};
