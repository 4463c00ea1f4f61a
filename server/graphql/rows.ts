import { WeekdayNumber } from "../../app/core/time/calendar";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { rowsOf } from "../../app/graphql/execution/selection";
import { raw, type Sql, sql } from "../../app/graphql/execution/sql";
import type { FieldAnswer, LocatedRow, ServerContext } from "./context";

const ROW = raw("found");

/** The rows of a GraphQL type for which a condition holds, by the mappings that devices use too. */
export const rowsWhere = (
  context: ServerContext,
  typeName: string,
  where: (row: Sql) => Sql,
  from?: LocatedRow,
): readonly LocatedRow[] =>
  context.query(sql`SELECT ${ROW}.* FROM ${raw(rowsOf(typeName, ROW))} WHERE ${where(ROW)}`, from);

/** The row that the argument `id` names. */
export const rowById =
  (typeName: string): FieldAnswer<{ readonly id: string | null | undefined }> =>
  (_, { id }, context) =>
    rowsWhere(context, typeName, (found) => sql`${found}.id = ${parseGlobalId(id)}`)[0] ?? null;

/** The row that a column of the source names. */
export const rowNamedBy =
  (typeName: string, column: string): FieldAnswer =>
  (source, _, context) =>
    rowsWhere(context, typeName, (found) => sql`${found}.id = ${source[column] ?? null}`, source)[0] ?? null;

/** The day on which the company's weeks begin. */
export const weekdayOfStart = (context: ServerContext): WeekdayNumber => {
  const [settings] = context.query(sql`SELECT weekStartsOn FROM CompanyGlobalSettings`);
  return Number(settings?.weekStartsOn ?? WeekdayNumber.Sunday) as WeekdayNumber;
};

/** The time zone of the location that asks. */
export const zoneOf = (context: ServerContext): string => {
  const [location] = context.query(sql`SELECT timezone FROM Location WHERE id = ${context.locationId}`);
  return String(location?.timezone ?? "UTC");
};
