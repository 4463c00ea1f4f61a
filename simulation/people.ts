import type { Chance } from "../app/platform/random/chance";
import { Announcements } from "./announcements";
import { Edits, type Query } from "./edits";
import { Labels } from "./labels";
import { Lists } from "./lists";
import { NextLists } from "./nextLists";
import { Notes } from "./notes";
import { WorkOrders } from "./orders";
import { Photos } from "./photos";
import { Plans } from "./plans";
import { Punches } from "./punches";
import { Readings } from "./readings";
import { Renewals } from "./renewals";
import { Requests } from "./requests";
import { Sensors } from "./sensors";
import { Staff } from "./staff";
import { Submissions } from "./submissions";
import { Trades } from "./trades";
import type { Tablet, World } from "./world";

type Faults = readonly string[];

/** One kind of work, which remembers what people did in order to check it at the end. */
interface Work {
  /** Does one thing on a device. `count` is a different number each time, to tell the entries apart. */
  act(chance: Chance, tablet: Tablet, count: number): string | Promise<string>;
  /** Gives everything that is wrong once all devices have synchronised. */
  findFaults?(query: Query): Faults | Promise<Faults>;
}

/** How often each kind of work happens, relative to the others. */
const WEIGHTS = {
  announcements: 0.3,
  labels: 3,
  lists: 12,
  notes: 4,
  orders: 2,
  plans: 0.5,
  punches: 2,
  readings: 0.3,
  renewals: 0.5,
  requests: 1,
  sensors: 0.5,
  staff: 1.5,
  trades: 2,
};

export type People = ReturnType<typeof createPeople>;

export const createPeople = (world: World) => {
  const edits = new Edits(world);
  const submissions = new Submissions(world);
  const nextLists = new NextLists(world);
  const photos = new Photos(world);
  const requests = new Requests();
  const work: Readonly<Record<keyof typeof WEIGHTS, Work>> = {
    announcements: new Announcements(world),
    labels: new Labels(world),
    lists: new Lists(world, edits, submissions, nextLists, photos),
    notes: new Notes(world, edits),
    orders: new WorkOrders(world, edits),
    plans: new Plans(world),
    punches: new Punches(world),
    readings: new Readings(world, edits),
    renewals: new Renewals(world, edits),
    requests,
    sensors: new Sensors(world, requests),
    staff: new Staff(world, edits),
    trades: new Trades(world, requests),
  };
  return {
    requests,
    async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
      return `${tablet.name} ${await work[chance.weigh(WEIGHTS)].act(chance, tablet, count)}`;
    },
    async findFaults(query: Query): Promise<Faults> {
      const faults = [
        ...edits.findLost(query),
        ...edits.findMarkedOver(query),
        ...submissions.findFaults(query),
        ...photos.findFaults(query),
      ];
      for (const each of Object.values(work)) faults.push(...((await each.findFaults?.(query)) ?? []));
      // At last, since it makes a new list.
      return [...faults, ...(await nextLists.findFaults())];
    },
  };
};
