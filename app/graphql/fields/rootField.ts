import { parseGlobalId } from "../execution/ids";
import type { Asked, Order } from "../execution/mapping";
import { type Sql, sql } from "../execution/sql";

/**
 * Which rows a field of Query starts from, and in which order they come. `asked` has the field's arguments, with stored
 * values for the names of enumerations, and who asks.
 */
export interface RootField<Args = never> {
  /** Without it, every row of the field's type. Other rows are joined to this one, so its columns are named by `row`. */
  readonly where?: (row: Sql, asked: Asked<Args>) => Sql;
  /** By columns; as the request says; or by terms of SQL, where one is computed. */
  readonly order?: Order | ((row: Sql, asked: Asked<Args>) => SortOrder | Sql | null);
  readonly limit?: (args: Args) => number | null | undefined;
  /** Holds where the rows exist but are not for the person who asks. The field then fails with "UNAUTHORIZED". */
  readonly refusedWhen?: (asked: Asked<Args>) => Sql;
}

/** As it came with the request: the names are checked before they reach SQL. */
export interface SortOrder {
  readonly orderBy: string;
  readonly orderDirection: string;
}

export interface Sortable {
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

/** Declares a field with the type of its arguments. */
export const rootField = <Args = unknown>(field: RootField<Args>): RootField<Args> => field;

export interface IdArgs {
  readonly id?: string | null;
}

export const activeRows = rootField({ where: (row) => sql`${row}.active = 1` });

/** The one row whose global id is given. An id that is none matches nothing. */
export const byId = rootField<IdArgs>({
  where: (row, { args }) => sql`${row}.id = ${parseGlobalId(args.id)}`,
});
