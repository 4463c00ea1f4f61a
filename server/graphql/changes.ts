import { GraphQLError } from "graphql";
import type { Entity } from "../../app/database/entities/declare";
import { parseId } from "../../app/graphql/execution/ids";
import { announcementOf, type Row, type SyncedTable, tableOf } from "../data/tables";
import { homeOf, type LocatedRow, rowOf, type ServerContext } from "./context";

/** Tells the location's devices at once. */
function announce(context: ServerContext, table: SyncedTable, row: LocatedRow): void {
  context.services.pushRows(homeOf(row, context), [announcementOf(table, [row])]);
}

export function addRow(context: ServerContext, entity: Pick<Entity, "tableName">, values: Row): LocatedRow {
  const table = tableOf(entity);
  const database = context.database();
  database.insert(table, values, database.clock.change());
  const row = rowOf(context.locationId, database.find(table, values));
  announce(context, table, row);
  return row;
}

export function changeRow(
  context: ServerContext,
  entity: Pick<Entity, "tableName">,
  current: LocatedRow,
  changes: Row,
): LocatedRow {
  const table = tableOf(entity);
  const database = context.database(current);
  database.update(table, current, changes, database.clock.change());
  const row = rowOf(homeOf(current, context), database.find(table, current));
  announce(context, table, row);
  return row;
}

/** The row as it stands now. */
export const findRow = (
  context: ServerContext,
  entity: Pick<Entity, "tableName">,
  known: LocatedRow,
): LocatedRow => rowOf(homeOf(known, context), context.database(known).find(tableOf(entity), known));

/** The row that a request names by its global id. */
export function requireRow(
  context: ServerContext,
  entity: Pick<Entity, "tableName">,
  typeName: string,
  globalId: string,
): LocatedRow {
  const decoded = parseId(globalId);
  const row = decoded?.type === typeName && context.database().find(tableOf(entity), { id: decoded.id });
  if (!row) throw new GraphQLError(`There is no such ${typeName}`);
  return rowOf(context.locationId, row);
}
