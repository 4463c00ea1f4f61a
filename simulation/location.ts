import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { Person, PersonHasGroup } from "../app/database/entities";
import { testClock } from "../app/platform/clock/index.node";
import { connectDevice } from "../app/testing/connectDevice.node";
import { startServer } from "../server";
import type { LocationDatabase } from "../server/data/locationDatabase";
import { writeRecord } from "../server/data/records";
import type { ShiftTrade } from "../server/data/scheduling";
import { companyId, roleIdOf } from "../server/demo/location";
import { createWriter } from "../server/demo/rows";
import { startOfDay, writeShift } from "../server/demo/schedule";
import { UNDECIDED } from "../server/graphql/schedule/decisions";
import type { LoadApplication } from "./device";
import { CHECKLIST, FOOD, LOG, SHARED, writeTemplates } from "./templates";

// The data that the simulation adds to the demo location.

export const MORNING = new Date(2026, 2, 11, 9, 30).getTime();
/** The names of the folders with the data of the server and of a tablet. */
export const SERVER = "server";
export const TABLET = "tablet";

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
 * Makes the data with which each story begins: the server's, and what a tablet has after its first download. Every story
 * copies this folder, which is faster than making it anew.
 */
export const prepareLocation = async (load: LoadApplication): Promise<string> => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-simulation-"));
  testClock.takeOver(MORNING);
  const server = await startServer({ dataDir: join(folder, SERVER) });
  const database = server.database();
  database.transaction(() => writeTemplates(createWriter(database)));
  addCooks(database);
  // For a trade, the server looks at the shifts of both people at all locations, so each location gets its data here.
  for (const { id } of server.registry.locations()) server.database(id);
  const device = await load({ fetch }).startDevice({
    server,
    folder: join(folder, TABLET),
    connection: await connectDevice(server.address),
    time: MORNING,
    seed: 0,
    companyId,
    personId: COOKS[0] ?? "",
    printers: [],
    beforeStorage: () => {},
  });
  const goOn = () => new Promise((resolve) => setImmediate(resolve));
  while (!device.isReady) await goOn();
  // The first lists, which all tablets know from the start.
  for (const id of [CHECKLIST, FOOD, LOG, SHARED]) await device.createList(id);
  device.sync();
  do {
    await device.clock.advance(10);
    await goOn();
  } while (device.state.syncingManually);
  await device.close();
  await server.close();
  // No story looks at the demo's pictures and films, and copying them takes longer than the rest.
  rmSync(join(folder, SERVER, "files"), { recursive: true });
  return folder;
};
