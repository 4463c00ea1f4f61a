import { expect } from "vitest";
import { getId, toGlobalId } from "../../../app/core/globalId";
import { idOf } from "../../../app/core/uuid";
import type { TableRows } from "../../../app/http/syncHttpClient";
import { startLocalServer } from "../../../app/testing/localServer.node";
import { signInPerson } from "../../../app/testing/signInPerson.node";
import type { RoleName } from "../../demo/content/people";
import { locationIdOf, personIdOf } from "../../demo/location";
import { createWriter } from "../../demo/rows";
import { startOfDay, writeShift } from "../../demo/schedule";

/** A Thursday morning. */
const MORNING = new Date(2026, 2, 12, 9, 30).getTime();
const HOUR = 3600;

export const gid = (type: string, id: unknown): string => toGlobalId(type, String(id));
export const personGid = (name: string): string => gid("Person", personIdOf(name));
export const locationGid = (place: string): string => gid("Location", locationIdOf(place));

type Edges<Node> = { readonly edges: readonly { readonly node: Node }[] };
export const nodesOf = <Node>(found: unknown): readonly Node[] =>
  (found as Edges<Node>).edges.map(({ node }) => node);

/** A server with a month in which nobody works yet, and the people of the demo. */
export async function startSchedule() {
  const announced: TableRows[] = [];
  const clock = { time: MORNING };
  const server = await startLocalServer({
    clock: { now: () => clock.time },
    onRows: (updates) => void announced.push(...updates),
  });
  const now = MORNING / 1000;
  /** Days from now to a Monday five weeks ahead. */
  const monday = 32;
  return {
    server,
    now,
    announced,
    monday: startOfDay(now, monday),
    /** Lets time go on, in seconds. */
    wait: (seconds: number) => void (clock.time += seconds * 1000),
    at: (weekday: number, hour: number) => startOfDay(now, monday + weekday) + hour * HOUR,
    /**
     * Adds a shift in the week of `monday`, 0 being Monday, and gives its global id. Without a name the shift is open.
     */
    addShift: (
      name: string | null,
      weekday: number,
      [from, to]: readonly [number, number],
      { role = "Kitchen", place = "Harborside Kitchen" }: { role?: RoleName; place?: string } = {},
    ): string => {
      const tables = server.database(locationIdOf(place));
      const start = startOfDay(now, monday + weekday);
      const id = idOf("tested", name ?? "open", weekday, from, to, place);
      writeShift(
        tables,
        createWriter(tables),
        {
          id,
          personId: name === null ? null : personIdOf(name),
          role,
          station: "Grill",
          start: start + from * HOUR,
          end: start + to * HOUR,
        },
        now,
      );
      return gid("ScheduleShift", id);
    },
    /** Changes a shift as whoever makes the schedule does, without a word to those who have asked for something. */
    changeShift: (
      id: string,
      { name, hours = 0 }: { readonly name?: string; readonly hours?: number },
    ): void => {
      server.database().query(
        `UPDATE ScheduleShift SET personId = coalesce(?, personId), startTime = startTime + ?, endTime = endTime + ?
            WHERE parentId = ?`,
        name === undefined ? null : personIdOf(name),
        hours * HOUR,
        hours * HOUR,
        getId(id) ?? "",
      );
    },
    signIn: async (name: string) => {
      const person = await signInPerson(server.address, personIdOf(name));
      return {
        ...person,
        /** Gives the data of a query that has to succeed. */
        read: async (text: string) => {
          const { data, errors } = await person.ask(`{ ${text} }`);
          expect(errors).toBeUndefined();
          return data as Readonly<Record<string, unknown>>;
        },
      };
    },
  };
}
