import { parseGlobalId } from "../execution/ids";
import type { Asked, Order } from "../execution/mapping";
import { type Sql, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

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

/** Fields of Query by their names. Each is given what the schema has it take. */
export type RootFields = {
  readonly [Name in keyof Arguments["Query"]]?: RootField<Arguments["Query"][Name]>;
};

/** As it came with the request: the names are checked before they reach SQL. */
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
