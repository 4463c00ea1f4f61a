import { quoteName } from "../app/database/sql";
import { testClock } from "../app/platform/clock/index.node";
import { systemClock } from "../app/platform/clock/system";
import { syncedTables } from "./data/tables";
import { writeLargeTeam } from "./demo/largeTeam";
import { CONTROL, type FaultRule } from "./faults";
import { Refusal, requireNumber, requireText, type Routes } from "./http/call";
import { moveDoor } from "./sensors/door";
import type { Services } from "./services";

const TIME_BETWEEN_STEPS = 20;

/** Lets time pass at once, and gives what time it is, in milliseconds. */
export type PassTime = (milliseconds: number) => Promise<number>;

/**
 * Gives this process a clock that runs at the usual speed, so many milliseconds ahead of the machine's, and can be moved.
 * Timers that began before would go on at their own pace.
 */
export function takeOverClock(ahead: number): PassTime {
  let seen = systemClock.now();
  const time = testClock.takeOver(seen + ahead);
  let passing = Promise.resolve();
  const pass = (milliseconds: number) => (passing = passing.then(() => time.advance(milliseconds)));
  const keepUp = () => {
    const now = systemClock.now();
    void pass(now - seen);
    seen = now;
  };
  systemClock.setInterval(keepUp, TIME_BETWEEN_STEPS);
  return async (milliseconds) => {
    await pass(milliseconds);
    return time.now();
  };
}

/** For tests that run the server as a process of its own. Nobody is asked for credentials here. */
export const controlRoutes = ({ registry, faults, database, now }: Services, passTime: PassTime): Routes => ({
  [`POST ${CONTROL}/faults`]: ({ body }) => {
    faults.add(body as unknown as FaultRule);
    return { body: {} };
  },

  [`DELETE ${CONTROL}/faults`]: () => {
    faults.clear();
    return { body: {} };
  },

  [`POST ${CONTROL}/clock`]: async ({ body }) => ({
    body: await passTime(requireNumber(body, "milliseconds")),
  }),

  /** Sixty more people with a month of shifts. */
  [`POST ${CONTROL}/largeTeam`]: () => {
    writeLargeTeam({ registry, database, now });
    return { body: {} };
  },

  /** Opens or closes the door of a cooler at the first location. */
  [`POST ${CONTROL}/door`]: ({ body }) => {
    const [location] = registry.locations();
    if (!location) throw new Refusal(404, "No such location");
    moveDoor(
      database(location.id),
      requireText(body, "cooler"),
      body.isOpen === true,
      Math.floor(now() / 1000),
    );
    return { body: {} };
  },

  /** All rows of a table, of the first location unless "?location=" names another. */
  [`GET ${CONTROL}/rows/*`]: ({ parameter, query }) => {
    const table = syncedTables.get(parameter);
    const location = query.get("location") ?? registry.locations()[0]?.id;
    if (!table || !location) throw new Refusal(404, "No such table");
    return { body: database(location).query(`SELECT * FROM ${quoteName(table.name)} ORDER BY rowid`) };
  },
});
