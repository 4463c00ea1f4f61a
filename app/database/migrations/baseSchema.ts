import type { SqlStatement } from "../../platform/sqlite";
import type { Entity } from "../entities/declare";
import { createIndexSql, createTableSql } from "../tableSql";
import type { Change } from "./changes";

/** `Migration` is made by the runner itself, before anything else. */
const isStored = (entity: Entity) => !entity.options.temporary && entity.tableName !== "Migration";

/**
 * The tables as the first migration must leave them: as declared, without what the later ones create or add.
 * So they never need to be written down a second time.
 */
export const createBaseTables = (
  entities: readonly Entity[],
  later: readonly Change[],
): readonly SqlStatement[] =>
  entities.filter(isStored).flatMap((entity): SqlStatement[] => {
    const changes = later.filter((change) => change.table === entity.tableName);
    const [first] = changes;
    if (first?.kind === "create" || (first?.kind === "drop" && first.ifExists)) return [];
    const added = new Set(changes.map((change) => (change.kind === "add" ? change.column : undefined)));
    return [
      [
        createTableSql(
          entity,
          entity.columns.filter((column) => !added.has(column.name)),
        ),
      ],
    ];
  });

/** Needs all declared columns. The key has an index of its own, which serves its first columns too. */
export const createDeclaredIndexes = (entities: readonly Entity[]): readonly SqlStatement[] =>
  entities
    .filter(isStored)
    .flatMap((entity) =>
      entity.indexes
        .filter(({ columns }) => columns.some((column, at) => column !== entity.primaryKeys[at]))
        .map((index): SqlStatement => [createIndexSql(entity.tableName, index)]),
    );
