import { parseGlobalId } from "../execution/ids";
import type { Asked, Order } from "../execution/mapping";
import { type Sql, sql } from "../execution/sql";

/** Which rows a field of Query starts from, and in which order they come. */
export interface RootField<Args = never> {
  /** Without it, every row of the field's type. */
  readonly where?: (row: Sql, asked: Asked<Args>) => Sql;
  readonly order?: Order | ((args: Args) => SortOrder | null);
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
  ({ sortOrder }: Sortable): SortOrder | null =>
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

/** The one row whose global id is given. An id that is none matches nothing. */
export const byId = rootField<IdArgs>({
  where: (row, { args }) => sql`${row}.id = ${parseGlobalId(args.id)}`,
});
