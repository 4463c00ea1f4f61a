import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { type RunningServer, startServer } from "../../server";
import { syncedTables } from "../../server/data/tables";
import { connectDevice } from "../../server/testDevice";
import { quoteName, quoteNames } from "../database/sql";

const SEEDS = (process.env.SIMULATION_SEEDS ?? "1,2,3").split(",").map(Number);
const STEPS = Number(process.env.SIMULATION_STEPS ?? 150);
const MORNING = new Date(2026, 2, 11, 9, 30).getTime();

const createChance = (seed: number) => {
  let state = seed * 7919;
  const next = (): number => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    happens: (probability: number) => next() < probability,
    below: (count: number) => Math.floor(next() * count),
    pick: <T>(list: readonly T[]): T => {
      return list[Math.floor(next() * list.length)] as T;
    },
  };
};

/** Modules hold state, so each start of a device gets its own copy of them. */
const startDevice = async (
  server: RunningServer,
  folder: string,
  connection: Awaited<ReturnType<typeof connectDevice>>,
  time: number,
) => {
  vi.resetModules();
  const [{ openDevice }, { testClock }, { syncUpWorker }, { syncDown }, counts] = await Promise.all([
    import("./testLocation.node"),
    import("../platform/clock/index.node"),
    import("./state/syncUpWorker"),
    import("./state/syncDownTask"),
    import("../lists/engine/counts/recount"),
  ]);
  const clock = testClock.takeOver(time);
  const device = await openDevice({ server, folder, connection });
  return {
    ...device,
    clock,
    counts,
    syncUp: (batchSize?: number) => device.run(() => syncUpWorker(batchSize)),
    syncDown: () => device.run(syncDown),
  };
};
type Device = Awaited<ReturnType<typeof startDevice>>;

const marksOf = ({ write }: Device) => write.runQuery("SELECT tableName, itemId FROM DirtyEvent");

test.each(SEEDS)(
  "whatever happens on the way, all sides end with the same rows and every edit (%i)",
  async (seed) => {
    const chance = createChance(seed);
    const folder = mkdtempSync(join(tmpdir(), "kevra-simulation-"));
    let serverTime = MORNING;
    const server = await startServer({ dataDir: join(folder, "server"), clock: { now: () => serverTime } });
    const names = ["a", "b"] as const;
    const connections = await Promise.all(names.map((name) => connectDevice(server.address, "HARBOR", name)));
    const skews = [-3 * 3600_000, 2 * 3600_000];
    const devices: Device[] = [];
    const start = async (at: number) => {
      devices[at] = await startDevice(
        server,
        join(folder, String(names[at])),
        connections[at]!,
        serverTime + skews[at]!,
      );
    };
    const { fetch } = globalThis;
    const log: string[] = [];
    try {
      for (const at of [0, 1]) {
        await start(at);
        await devices[at]!.download();
      }
      const items = await devices[0]!.write.runQuery(
        `SELECT id, listInstanceId FROM ItemResult WHERE listInstanceId IN
        (SELECT id FROM ListInstance WHERE completionTime IS NULL ORDER BY id LIMIT 3) ORDER BY id`,
      );
      const notes: string[] = [];
      /** By row and column, what each device wrote last. */
      const edits = new Map<string, Map<number, unknown>>();
      const noteEdit = (
        at: number,
        table: string,
        id: string,
        changes: Readonly<Record<string, unknown>>,
      ) => {
        for (const [column, value] of Object.entries(changes)) {
          const key = `${table}/${id}/${column}`;
          edits.set(key, (edits.get(key) ?? new Map()).set(at, value));
        }
      };
      let count = 0;

      const edit = async (at: number) => {
        const { write, counts, clock } = devices[at]!;
        count += 1;
        const kind = chance.below(5);
        if (kind === 0 || notes.length === 0) {
          const repository = write.getRepository("Note");
          const { id } = repository.create({ body: `note ${count}` });
          await repository.save();
          notes.push(id);
          noteEdit(at, "Note", id, { body: `note ${count}` });
          log.push(`${names[at]} creates note ${id.slice(0, 4)} = ${count}`);
          return;
        }
        if (kind === 1) {
          const id = chance.pick(notes);
          const repository = write.getRepository("Note");
          if (!(await repository.findOne({ where: { id } }))) return;
          repository.update({ id, body: `edit ${count}` });
          await repository.save();
          noteEdit(at, "Note", id, { body: `edit ${count}` });
          log.push(`${names[at]} edits note ${id.slice(0, 4)} = ${count}`);
          return;
        }
        const item = chance.pick(items);
        const id = String(item.id);
        const time = Math.floor(clock.now() / 1000);
        const changes = chance.pick<Readonly<Record<string, string | number | null>>>([
          { resultText: `text ${count}` },
          { resultDouble: count },
          { completionTime: time + count },
          { completionTime: null },
        ]);
        const repository = write.getRepository("ItemResult");
        repository.update({ id, ...changes });
        await counts.saveAndCount(write, repository.getQueries(), [String(item.listInstanceId)], {
          personId: null,
          time,
        });
        const stored = Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
        noteEdit(at, "ItemResult", id, stored);
        log.push(`${names[at]} edits item ${id.slice(0, 4)} ${JSON.stringify(stored)}`);
      };

      let isCalm = false;
      let depth = 0;
      const meanwhile = async () => {
        if (isCalm || depth > 0 || !chance.happens(0.4)) return;
        depth += 1;
        await edit(chance.below(2));
        depth -= 1;
      };
      globalThis.fetch = async (input, init) => {
        const path = new URL(new Request(input).url).pathname;
        await meanwhile();
        if (!isCalm && chance.happens(0.12)) {
          log.push(`lost request ${path}`);
          throw new TypeError("The request got lost");
        }
        const answer = await fetch(input, init);
        await meanwhile();
        if (!isCalm && chance.happens(0.12)) {
          log.push(`lost answer ${path}`);
          throw new TypeError("The answer got lost");
        }
        return answer;
      };

      for (let step = 0; step < STEPS; step += 1) {
        serverTime += chance.below(3) * 400;
        const at = chance.below(2);
        const device = devices[at]!;
        const what = chance.below(20);
        if (what < 12) await edit(at);
        else if (what < 15) {
          log.push(`${names[at]} syncs up`);
          await device.syncUp(chance.pick([undefined, 3]));
        } else if (what < 18) {
          log.push(`${names[at]} syncs down`);
          await device.syncDown();
        } else if (what < 19) {
          log.push(`${names[at]} changes its clock`);
          device.clock.set(serverTime + (chance.below(7) - 3) * 3600_000);
        } else {
          log.push(`${names[at]} starts again`);
          // Cut off in the middle: the answer finds nobody.
          const running = chance.happens(0.5) ? device.syncUp() : device.syncDown();
          if (chance.happens(0.5)) await new Promise((resolve) => setImmediate(resolve));
          await device.close();
          await running;
          await start(at);
        }
      }

      isCalm = true;
      let rounds = 0;
      for (let isQuiet = false; !isQuiet; rounds += 1) {
        expect(rounds, "The devices keep correcting each other").toBeLessThan(6);
        for (const device of devices) {
          await device.syncUp();
          await device.syncDown();
        }
        isQuiet = (await Promise.all(devices.map(marksOf))).flat().length === 0;
      }
      for (const device of devices) await device.syncDown();
      for (const device of devices) {
        expect(device.errors).toEqual([]);
        for (const { name, sent, entity, syncDown } of syncedTables.values()) {
          if (!syncDown || name === "PhysicalDevice") continue;
          const sql = `SELECT ${quoteNames(sent)} FROM ${quoteName(name)} ORDER BY ${quoteNames(entity.primaryKeys)}`;
          expect(await device.write.runQuery(sql), name).toEqual(server.database().query(sql));
        }
      }
      for (const [key, writers] of edits) {
        const [table = "", id = "", column = ""] = key.split("/");
        const [row] = server
          .database()
          .query(`SELECT ${quoteName(column)} AS value FROM ${quoteName(table)} WHERE id = ?`, id);
        expect([...writers.values()], `${key}`).toContain(row?.value);
      }
    } catch (error) {
      throw new Error(`Seed ${seed}:\n${log.join("\n")}`, { cause: error });
    } finally {
      globalThis.fetch = fetch;
      for (const device of devices) await device?.close();
      await server.close();
      rmSync(folder, { recursive: true, force: true });
    }
  },
  60_000,
);
