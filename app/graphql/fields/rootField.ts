import { parseGlobalId } from "../execution/ids";
import type { Asked, Order } from "../execution/mapping";
import { type Sql, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

/**
 * Which rows a field of Query starts from, and in which order they come. `asked` has the field's arguments, with stored
 * values for the names of enumerations, and who asks.
 */
export interface RootField<Args = never> {
  /** The condition for the rows; without it, all of the type. Names columns by `row`, since other rows are joined. */
  readonly where?: (row: Sql, asked: Asked<Args>) => Sql;
  /** By columns, as the request says, or by SQL terms where the value is computed. */
  readonly order?: Order | ((row: Sql, asked: Asked<Args>) => SortOrder | Sql | null);
  readonly limit?: (args: Args) => number | null | undefined;
  /** True when the rows exist but the person may not see them. The field then fails with "UNAUTHORIZED". */
  readonly refusedWhen?: (asked: Asked<Args>) => Sql;
}

/** Fields of Query by their names. Each is given what the schema has it take. */
export type RootFields = {
  readonly [Name in keyof Arguments["Query"]]?: RootField<Arguments["Query"][Name]>;
};

/** The order as the request names it. The names are checked before they come into SQL. */
interface SortOrder {
  readonly orderBy: string;
  readonly orderDirection: string;
}

interface Sortable {
  readonly sortOrder?: { readonly orderBy?: string | null; readonly orderDirection?: string | null } | null;
}

const orderWith =
  (defaultDirection: "ASC" | "DESC") =>
  (_row: Sql, { args: { sortOrder } }: Asked<Sortable>): SortOrder | null =>
    sortOrder?.orderBy
      ? { orderBy: sortOrder.orderBy, orderDirection: sortOrder.orderDirection ?? defaultDirection }
      : null;

export const defaultOrderBy = orderWith("ASC");
export const descendingOrderBy = orderWith("DESC");

export const activeRows: RootField<unknown> = { where: (row) => sql`${row}.active = 1` };

/** The one row whose global id is given. An id that is none matches nothing. */
export const byId = {
  where: (row, { args }) => sql`${row}.id = ${parseGlobalId(args.id)}`,
} satisfies RootField<{ readonly id: string | null | undefined }>;
