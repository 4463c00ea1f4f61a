import { GraphQLError } from "graphql";
import type { Entity } from "../../app/database/entities/declare";
import { quoteName } from "../../app/database/sql";
import { parseId } from "../../app/graphql/execution/ids";
import { announcementOf, CHANGE_TIME, type Row, tableOf, tablesSentDown } from "../data/tables";
import { type LocatedRow, rowOf, type ServerContext } from "./context";

/** Carries out a mutation: all of it is written, or nothing. Then the location's devices hear of it at once. */
export function writeTogether<Result>(context: ServerContext, write: () => Result): Result {
  const database = context.database();
  const before = database.clock.read();
  const result = database.transaction(write);
  const changed = tablesSentDown.map((table) =>
    announcementOf(
      table,
      database.query(`SELECT * FROM ${quoteName(table.name)} WHERE ${CHANGE_TIME} > ?`, before),
    ),
  );
  context.services.pushRows(
    context.locationId,
    changed.filter(({ rows }) => rows.length > 0),
  );
  return result;
}

export function addRow(context: ServerContext, entity: Pick<Entity, "tableName">, values: Row): LocatedRow {
  const database = context.database();
  return rowOf(context.locationId, database.insert(tableOf(entity), values, database.clock.change()));
}

export function changeRow(
  context: ServerContext,
  entity: Pick<Entity, "tableName">,
  current: LocatedRow,
  changes: Row,
): LocatedRow {
  const database = context.database();
  database.update(tableOf(entity), current, changes, database.clock.change());
  return findRow(context, entity, current);
}

export const findRow = (context: ServerContext, entity: Pick<Entity, "tableName">, known: Row): LocatedRow =>
  rowOf(context.locationId, context.database().find(tableOf(entity), known));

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
