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

// What the location of the stories has beside the demo's.

export const MORNING = new Date(2026, 2, 11, 9, 30).getTime();
/** The folder of the server's data. */
export const SERVER = "server";

export const TEMPLATE = "1".repeat(32);
const SUB_TEMPLATE = "2".repeat(32);
const RULE = "3".repeat(32);

/** A list with a list below one of its items. */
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

/** Nobody but the stories clocks them in, or gives them shifts. */
export const COOKS = ["4", "5", "6"].map((digit) => digit.repeat(32));
/** Each on a day of its own, so that everybody could work any of them. */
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

/** The data with which the server of each story begins, in a folder of its own: to make it takes longer than to copy it. */
export const prepareServer = async (): Promise<string> => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-simulation-"));
  const server = await startServer({ dataDir: join(folder, SERVER), clock: { now: () => MORNING } });
  addTemplates(server);
  addCooks(server.database());
  // Who trades a shift may work at another location at that time, so its data is there too.
  for (const { id } of server.registry.locations()) server.database(id);
  await server.close();
  return folder;
};
