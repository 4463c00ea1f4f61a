import { rootRows } from "../../app/graphql/execution/plainResolver";
import { typeMappings } from "../../app/graphql/types";
import type { Value } from "../data/tables";
import { type FieldAnswer, type LocatedRow, rowOf, type ServerContext } from "./context";

export interface PageArgs {
  readonly first?: number | null;
  readonly after?: string | null;
  readonly mode?: object | null;
  readonly sortOrder?: { readonly orderBy?: string | null; readonly orderDirection?: string | null } | null;
}

export const isDescending = ({ sortOrder }: PageArgs): boolean =>
  sortOrder?.orderDirection?.toUpperCase() === "DESC";

/** One page of rows as a Relay connection. The cursor of a row is its number, counted from 1. */
export function pageOf<Node>(rows: readonly Node[], { first, after }: PageArgs) {
  const start = after ? Number(after) || 0 : 0;
  const end = first == null ? rows.length : Math.min(rows.length, start + first);
  const edges = rows.slice(start, end).map((node, at) => ({ node, cursor: String(start + at + 1) }));
  return {
    edges,
    pageInfo: {
      totalCount: rows.length,
      hasNextPage: end < rows.length,
      hasPreviousPage: start > 0,
      startCursor: edges[0]?.cursor ?? null,
      endCursor: edges.at(-1)?.cursor ?? null,
    },
  };
}

/** Null comes first, as in SQLite. */
const compare = (a: Value = null, b: Value = null): number => {
  if (a === b) return 0;
  return a === null || (b !== null && a < b) ? -1 : 1;
};

/** Each location has sorted its own rows; all of them together have to be sorted again. */
function sorted(rows: readonly LocatedRow[], typeName: string, args: PageArgs): readonly LocatedRow[] {
  const orderBy = args.sortOrder?.orderBy;
  if (!orderBy) return rows;
  const field = typeMappings[typeName]?.fields[orderBy];
  const column = field?.kind === "column" ? field.column : orderBy;
  const way = isDescending(args) ? -1 : 1;
  return rows.toSorted((a, b) => way * compare(a[column], b[column]));
}

/** What a plain field of Query finds in all locations of the company. Rows that several locations share come once. */
export async function rowsEverywhere(
  fieldName: string,
  typeName: string,
  args: unknown,
  context: ServerContext,
): Promise<readonly LocatedRow[]> {
  const found = await Promise.all(
    context.locationIds.map((id) => rootRows(fieldName, typeName, args, context, rowOf(id))),
  );
  const unique = new Map((found.flat() as readonly LocatedRow[]).map((row) => [row.id, row]));
  return sorted([...unique.values()], typeName, args as PageArgs);
}

/**
 * Pages through what a plain field of Query finds: here, or with `everywhere` in all locations unless the request names
 * its own.
 */
export const connection =
  (fieldName: string, typeName: string, { everywhere = false } = {}): FieldAnswer<PageArgs> =>
  async (_, args, context) =>
    pageOf(
      everywhere && !args.mode
        ? await rowsEverywhere(fieldName, typeName, args, context)
        : await rootRows(fieldName, typeName, args, context),
      args,
    );
