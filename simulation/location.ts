import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { toGlobalId } from "../app/core/globalId";
import { ItemType, Person, PersonHasGroup } from "../app/database/entities";
import { type RunningServer, startServer } from "../server";
import type { LocationDatabase } from "../server/data/locationDatabase";
import { writeRecord } from "../server/data/records";
import type { ShiftTrade } from "../server/data/scheduling";
import { syncedTables } from "../server/data/tables";
import { companyId, roleIdOf } from "../server/demo/location";
import { createWriter } from "../server/demo/rows";
import { startOfDay, writeShift } from "../server/demo/schedule";
import { UNDECIDED } from "../server/graphql/schedule/decisions";

// The data that the simulation adds to the demo location.

export const MORNING = new Date(2026, 2, 11, 9, 30).getTime();
/** The name of the folder with the server's data. */
export const SERVER = "server";

export const TEMPLATE = "1".repeat(32);
const SUB_TEMPLATE = "2".repeat(32);
const RULE = "3".repeat(32);

/** Adds a template of a checklist with a sub-list below one of its items. */
const addTemplates = (server: RunningServer) => {
  const database = server.database();
  const insert = (table: string, row: Readonly<Record<string, string | number>>) => {
    const declared = syncedTables.get(table);
    if (!declared) throw new Error(`There is no table ${table}`);
    database.insert(declared, row, time);
  };
  const addTemplate = (id: string, items: readonly Readonly<Record<string, string | number>>[]) => {
    insert("ListTemplate", { id, title: id, listType: "TASK", hideComplete: 0, useForScoring: 0 });
    items.forEach((item, sortOrder) => {
      const itemId = `${id.slice(1)}${sortOrder}`;
      insert("ItemTemplate", { id: itemId, parentId: itemId, listId: id, sortOrder, required: 1, ...item });
      insert("AdHocItemTemplate", { itemTemplateId: itemId, listTemplateId: id, sortOrder, active: 1 });
    });
  };
  const time = database.clock.change();
  database.transaction(() => {
    addTemplate(SUB_TEMPLATE, [{ type: ItemType.Checkmark }, { type: ItemType.ShortEntry }]);
    const number = (at: number) => `{${toGlobalId("ItemTemplate", `${TEMPLATE.slice(1)}${at}`)}}`;
    addTemplate(TEMPLATE, [
      { type: ItemType.Checkmark },
      { type: ItemType.ShortEntry },
      { type: ItemType.Number, required: 0 },
      { type: ItemType.SubList, subListTemplateId: SUB_TEMPLATE },
      { type: ItemType.Formula, resultFormula: `${number(0)} + ${number(2)}`, formulaOutputFormat: "NUMBER" },
      { type: ItemType.YesNo, required: 0 },
      { type: ItemType.Photo, required: 0 },
    ]);
    const variables = JSON.stringify({ listTemplateId: toGlobalId("ListTemplate", SUB_TEMPLATE) });
    insert("RuleAction", { id: RULE, ruleId: RULE, type: 0, required: 1, variables });
    insert("RuleHasEntity", { id: RULE, ruleId: RULE, entityType: 0, entityId: `${TEMPLATE.slice(1)}5` });
  });
};

/** People whom only the simulation clocks in and gives shifts, so that the demo's own data can't disturb its checks. */
export const COOKS = ["4", "5", "6"].map((digit) => digit.repeat(32));
/** The cooks' shifts. Each is on a day of its own, so that every cook could work any of them. */
const SHIFTS = [...COOKS, ...COOKS].map((personId, at) => ({ id: String(at).repeat(32), personId }));
const FIRST_DAY = 28;
const HOUR = 3600;

const addCooks = (database: LocationDatabase) => {
  const write = createWriter(database);
  const now = MORNING / 1000;
  for (const id of COOKS) {
    write(Person, { id, companyId, firstName: "Cook", lastName: id.slice(0, 1), language: "en" });
    write(PersonHasGroup, { id, personId: id, groupId: roleIdOf("Kitchen") });
  }
  SHIFTS.forEach((shift, at) => {
    const day = startOfDay(now, FIRST_DAY + at);
    const times = { start: day + 8 * HOUR, end: day + 16 * HOUR };
    writeShift(database, write, { ...shift, role: "Kitchen", station: "Grill", ...times }, now);
  });
  const ask = (at: number, isAccepted: boolean) => {
    const [shift, requested] = [SHIFTS[at], SHIFTS[at + 1]];
    writeRecord<ShiftTrade>(database, "ShiftTrade", {
      id: String(at).repeat(32),
      type: "SWAP",
      shiftId: shift?.id ?? "",
      requestedShiftId: requested?.id ?? "",
      ownerId: shift?.personId ?? "",
      coworkerId: requested?.personId ?? "",
      reason: null,
      isAccepted,
      ...UNDECIDED,
      status: isAccepted ? "PENDING_APPROVAL" : "PENDING_ACCEPTANCE",
      cancelerId: null,
      createTime: now,
      updateTime: now,
    });
  };
  ask(0, false);
  ask(2, true);
};

/**
 * Makes the data with which each story's server begins. Every story copies this folder, which is faster than making it
 * anew.
 */
export const prepareServer = async (): Promise<string> => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-simulation-"));
  const server = await startServer({ dataDir: join(folder, SERVER), clock: { now: () => MORNING } });
  addTemplates(server);
  addCooks(server.database());
  // For a trade, the server looks at the shifts of both people at all locations, so each location gets its data here.
  for (const { id } of server.registry.locations()) server.database(id);
  await server.close();
  return folder;
};
