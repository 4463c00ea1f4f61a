import { cpSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { testClock } from "../app/platform/clock/index.node";
import type { Chance } from "../app/platform/random/chance";
import { connectDevice } from "../app/testing/connectDevice.node";
import { type RowListener, startServer } from "../server";
import { companyId } from "../server/demo/location";
import type { LoadApplication, SimulatedDevice } from "./device";
import { COOKS, MORNING, SERVER, TABLET } from "./location";
import { Logs } from "./logs";
import { Network } from "./network";
import type { StoredLocation } from "./stored";

const HOUR = 3600_000;
const MOST_STEPS = 5000;
/** The error with which storage fails. Tasks that end with it are started again. */
export const DISK_ERROR = "The disk has an error";
/** The chance that a device receives a change of another one live, before it synchronises. */
const HEARD = 0.5;
const UNSENT = `SELECT tableName, itemId FROM DirtyEvent
  UNION ALL SELECT 'File', id FROM File WHERE uploaded = 0 AND local IS NOT NULL AND itemResultId IS NOT NULL`;
const NAMES = ["a", "b", "c"] as const;
/** The chance that a tablet is new, and has to download everything first. */
const NEW = 0.2;

/** Storage fails after this number of operations: once, or from then on if the process is to end. */
interface StorageFault {
  after: number;
  readonly isEnd: boolean;
}

export interface Tablet {
  readonly name: string;
  readonly connection: Awaited<ReturnType<typeof connectDevice>>;
  /** Milliseconds by which the tablet's clock is wrong. */
  readonly skew: number;
  /** The ids of the messages that the application showed before its last start. */
  readonly notices: Set<string>;
  device: SimulatedDevice;
  fault: StorageFault | undefined;
  starts: number;
}

export type World = Awaited<ReturnType<typeof createWorld>>;

/**
 * Creates three devices and their server. Nothing happens there by itself: the simulation decides on time, network and
 * accidents.
 */
export const createWorld = async (chance: Chance, load: LoadApplication, prepared: string) => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-simulation-"));
  const copy = (from: string, to = from) =>
    cpSync(join(prepared, from), join(folder, to), { recursive: true });
  copy(SERVER);
  const clock = testClock.takeOver(MORNING);
  const tablets: Tablet[] = [];
  const owners = new Map<string, object>();
  const onRows: RowListener = (updates, exceptDeviceId, locationId) => {
    for (const { name, connection, device } of tablets)
      if (
        connection.locationId === locationId &&
        connection.credentials.deviceId !== exceptDeviceId &&
        chance.happens(HEARD)
      )
        network.send(owners.get(name) ?? {}, "live rows", () => device.hear(updates));
  };
  const server = await startServer({ dataDir: join(folder, SERVER), onRows });
  const logs = new Logs(join(folder, SERVER));
  const network = new Network(server.address, logs.secrets);
  const log: string[] = [];

  /** Waits until nothing can go on without the network or the passing of time. */
  const settle = async () => {
    for (let turn = 0; turn < 3; turn += 1) await new Promise((resolve) => setImmediate(resolve));
  };

  const start = async (tablet: Omit<Tablet, "device">): Promise<SimulatedDevice> => {
    tablet.fault = undefined;
    tablet.starts += 1;
    const owner = {};
    owners.set(tablet.name, owner);
    const device = await load({ fetch: network.fetchFor(owner) }).startDevice({
      server,
      folder: join(folder, tablet.name),
      connection: tablet.connection,
      time: clock.now() + tablet.skew,
      seed: chance.below(1e9),
      companyId,
      personId: COOKS[0] ?? "",
      printers: server.printers,
      beforeStorage: () => {
        const { fault } = tablet;
        if (!fault || owners.get(tablet.name) !== owner || fault.after-- > 0) return;
        if (!fault.isEnd) tablet.fault = undefined;
        throw new Error(fault.isEnd ? "The process has ended" : DISK_ERROR);
      },
    });
    await settle();
    return device;
  };
  for (const name of NAMES) {
    if (!chance.happens(NEW)) copy(TABLET, name);
    const connection = await connectDevice(server.address, "HARBOR", name);
    const skew = (chance.below(7) - 3) * HOUR;
    const tablet = { name, connection, skew, notices: new Set<string>(), fault: undefined, starts: 0 };
    tablets.push(Object.assign(tablet, { device: await start(tablet) }));
  }

  /** Reads a tablet's database, which neither fails here nor counts towards the tablet's storage fault. */
  const read = async (tablet: Tablet, sql: string, ...params: readonly string[]) => {
    const { fault } = tablet;
    tablet.fault = undefined;
    const rows = await tablet.device.query(sql, ...params);
    tablet.fault = fault;
    return rows;
  };

  const pass = async (milliseconds: number) => {
    // The tablets come first, so that none misses the restart of a printer, however much time passes at once.
    for (const { device } of tablets) await device.clock.advance(milliseconds);
    await clock.advance(milliseconds);
    await settle();
  };

  return {
    server,
    network,
    tablets,
    log,
    logs,
    /** How often the simulation has had a printer's connection break. */
    cutLines: 0,
    settle,
    read,
    /** Gives the rows and photos that a tablet still has to send. */
    readUnsent: (tablet: Tablet) => read(tablet, UNSENT),
    pass,
    /** Delivers everything and lets time pass until no tablet is busy. */
    async finish(isBusy: (tablet: Tablet) => boolean) {
      for (let steps = 0; network.waiting > 0 || tablets.some(isBusy); steps += 1) {
        if (steps > MOST_STEPS) throw new Error("The devices never come to rest");
        if (network.waiting > 0) await network.deliverOne(chance);
        else await pass(2000);
        await settle();
      }
    },
    /**
     * Ends a tablet's process, whatever it is doing, and starts it anew. `change` says what happens to its data in
     * between.
     */
    async restart(name: string, change?: (stored: StoredLocation) => Promise<void>) {
      const tablet = tablets.find((candidate) => candidate.name === name);
      if (!tablet) return;
      const { device } = tablet;
      for (const notice of device.notices) tablet.notices.add(notice);
      logs.keep(device.readLog());
      tablet.fault = { after: 0, isEnd: true };
      await network.forget(owners.get(tablet.name) ?? {}, chance);
      await device.close();
      tablet.fault = undefined;
      await change?.(device.stored);
      tablet.device = await start(tablet);
    },
    async end() {
      for (const { device } of tablets) await device.close();
      await server.close();
      logs.end();
      rmSync(folder, { recursive: true, force: true });
    },
  };
};
