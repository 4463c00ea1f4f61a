/*
 * Compares each tablet's database with the server's, row by row and column by column, and gathers
 * each difference as a sentence. It then recounts the active lists on every tablet, looks for bad
 * states in the server's database, and adds what the other checkers find. An empty result means
 * that nothing was found. Rows still on their way would count as faults, so the devices must have
 * finished synchronising first.
 */
import { ItemType } from "../app/database/entities";
import { quoteName, quoteNames } from "../app/database/sql";
import { syncedTables } from "../server/data/tables";
import { findWrongActions } from "./actions";
import { findWrongConsequences } from "./consequences";
import { answerOf, NO_ANSWER, type Query } from "./edits";
import type { People } from "./people";
import type { World } from "./world";

/** Tables whose finished rows the devices delete, while the server keeps them. */
const FINISHED_TABLES = new Set(["ScenarioEvent", "WorkflowInstance", "WorkflowStateInstance"]);

/**
 * Already has its WHERE, so that a caller can narrow it with AND.
 */
const PHOTOS = "SELECT file.id FROM File file WHERE file.itemResultId IS NOT NULL";
/** Finds items that count as done without any answer, unless a new list has begun with them so. */
const DONE_WITHOUT_ANSWER = `SELECT item.id FROM ItemResult item
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
    AND template.type NOT IN (${[ItemType.Photo, ItemType.SubList].join()})
  WHERE item.completionTime IS NOT NULL AND ${answerOf("item")} = '${NO_ANSWER}' AND item.resultId IS NULL
    AND coalesce(item.systemRecorded, 0) = 0`;

/** Finds lists in which people would go on working for nothing. A corrective action that was taken back may return. */
const OPEN_BELOW_DELETED = `SELECT list.id FROM ListInstance above JOIN ItemResult item ON item.listInstanceId = above.id
  JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.active = 1
  JOIN ListInstance list ON list.id = link.listInstanceId AND list.active = 1 AND list.completionTime IS NULL
  WHERE above.active = 0 AND above.id NOT IN (SELECT listInstanceId FROM ItemResultSubListInstance WHERE active = 0)`;

type Row = Readonly<Record<string, unknown>>;

/** Gives everything that is wrong once all devices have synchronised. */
export const check = async (world: World, people: People): Promise<readonly string[]> => {
  const { server, tablets } = world;
  const faults: string[] = [];
  const database = server.database();
  for (const { name, device } of tablets) {
    for (const { name: table, sent, entity, syncDown } of syncedTables.values()) {
      if (!syncDown || table === "PhysicalDevice") continue;
      const sql = `SELECT ${quoteNames(sent)} FROM ${quoteName(table)} ORDER BY ${quoteNames(entity.primaryKeys)}`;
      const keyOf = (row: Row) => entity.getDirtyItemId(row);
      const here = new Map((await device.query(sql)).map((row) => [keyOf(row), row]));
      const there = new Map(database.query(sql).map((row) => [keyOf(row), row]));
      // Goes through the keys of both sides, so that a row shows up whether the tablet or the
      // server lacks it.
      for (const key of new Set([...here.keys(), ...there.keys()])) {
        const [own, right] = [here.get(key), there.get(key)];
        // Excuses only a row that the tablet lacks. One that it still has must match the server's
        // like any other.
        if (!own && FINISHED_TABLES.has(table)) continue;
        // With one side missing, its values are all undefined, which differs even from null, so
        // every sent column lands here and the row is reported as missing. With both there, a
        // tablet's null against the server's 1 in a column `active` gives "active null for 1".
        const columns = sent.filter((column) => own?.[column] !== right?.[column]);
        const values = columns.map((column) => `${column} ${own?.[column]} for ${right?.[column]}`);
        if (values.length > 0)
          faults.push(`${table} ${key} on ${name}: ${own && right ? values.join(", ") : "missing"}`);
      }
    }
    for (const list of await device.query("SELECT * FROM ListInstance WHERE active = 1")) {
      const counts = await device.countsOf(String(list.id));
      const stored = [list.incompleteCount, list.lateCount, list.onTimeCount, list.unsweptCount];
      // Has to keep the order of `stored`, because the two are compared as JSON text. A list
      // without counts gives no array here and is reported too.
      const counted = counts && [counts.incomplete, counts.late, counts.onTime, counts.unswept];
      if (JSON.stringify(stored) !== JSON.stringify(counted))
        faults.push(`List ${String(list.id)} on ${name} says ${stored.join()}, its items ${counted?.join()}`);
    }
  }
  for (const { id } of database.query(`${PHOTOS} AND uploaded = 0`))
    faults.push(`Photo ${String(id)} has not arrived`);
  for (const { id } of database.query(DONE_WITHOUT_ANSWER))
    faults.push(`Item ${String(id)} is done without an answer`);
  for (const { id } of database.query(OPEN_BELOW_DELETED))
    faults.push(`List ${String(id)} is open below a deleted one`);
  const query: Query = (sql, ...ids) => database.query(sql, ...ids);
  return [
    ...faults,
    ...findWrongConsequences(query),
    ...findWrongActions(query),
    ...(await people.findFaults(query)),
    ...world.logs.findFaults(),
  ];
};
