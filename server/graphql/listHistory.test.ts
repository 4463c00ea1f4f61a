/*
 * Checks that the history queries agree with one another: grouped by day, grouped by template,
 * summed up in one row or listed singly, the same lists must give the same numbers. One signed-in
 * person asks through `ask`, which sends all three queries at once for the six days before a clock
 * that stands still. The tests share one server, and two of them change its rows by SQL, so those
 * two compare counts taken before and after the change.
 */
import { expect, test } from "vitest";
import { MORNING } from "../../app/testing/clock";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf } from "../demo/location";

const server = await startLocalServer({ clock: { now: () => MORNING } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));

const HISTORY = `query History($filter: ListInstanceStatsFilter!, $lists: ListInstancesFilter, $first: Int, $after: String) {
  listInstanceStats(filter: $filter) {
    instanceCount onTimeCount lateCount incompleteCount outstandingCount listTemplate { title } }
  allListInstanceStats(filter: $filter, first: $first, after: $after) {
    edges { node { instanceDate instanceCount listTemplate { id title } } }
    pageInfo { totalCount hasNextPage endCursor } }
  allListInstances(filter: $lists, first: $first) { edges { node { id } } pageInfo { totalCount } } }`;

interface Stats {
  readonly instanceDate: string | null;
  readonly instanceCount: number;
  readonly listTemplate: { readonly id: string; readonly title: string } | null;
}

interface History {
  /**
   * Typed as numbers alone, since the tests read the counts by name; the template that the query
   * also returns is compared only through `toMatchObject`.
   */
  readonly listInstanceStats: readonly Readonly<Record<string, number>>[];
  readonly allListInstanceStats: {
    readonly edges: readonly { readonly node: Stats }[];
    readonly pageInfo: { readonly hasNextPage: boolean; readonly endCursor: string };
  };
  readonly allListInstances: { readonly pageInfo: { readonly totalCount: number } };
}

interface DueLists {
  readonly allListInstances: {
    readonly edges: readonly { readonly node: { readonly displayTimestamp: number } }[];
  };
}

interface DoneLists {
  readonly allListInstances: {
    readonly edges: readonly {
      readonly node: Readonly<
        Record<"displayTimestamp" | "deadlineTimestamp" | "completionTimestamp", number>
      >;
    }[];
  };
}

/**
 * The filters take seconds while the clock gives milliseconds, hence the division. The span is 6 *
 * 24 * 3600 = 518400 seconds.
 */
const SIX_DAYS = {
  displayAfterTimestamp: MORNING / 1000 - 6 * 24 * 3600,
  displayBeforeTimestamp: MORNING / 1000,
};
/**
 * `changes` reach only the statistics. `lists` stays as it is, so the total of `allListInstances`
 * serves as an independent number to compare the groups with. A query that fails stops the test
 * here, before its data is read.
 */
const ask = async (changes: object = {}, page: object = {}) => {
  const lists = { completionStatus: "BOTH", isSublist: false, ...SIX_DAYS };
  const filter = { ...lists, groupByType: "DAY", ...changes };
  const { data, errors } = await maria.ask(HISTORY, { filter, lists, ...page });
  expect(errors).toBeUndefined();
  return data as unknown as History;
};
const sum = (groups: readonly { readonly node: Stats }[]) =>
  groups.reduce((total, { node }) => total + node.instanceCount, 0);

test("days, templates and the summary count the same lists", async () => {
  const byDay = await ask();
  const byTemplate = await ask({ groupByType: "LIST" });
  const days = byDay.allListInstanceStats.edges;
  const templates = byTemplate.allListInstanceStats.edges;
  const [all] = byDay.listInstanceStats;
  expect(days.map(({ node }) => node.instanceDate)).toEqual([
    "2026-03-11",
    "2026-03-10",
    "2026-03-09",
    "2026-03-08",
  ]);
  const titles = templates.map(({ node }) => node.listTemplate?.title ?? "");
  expect(titles).toEqual(titles.toSorted((a, b) => a.localeCompare(b)));

  const total = byDay.allListInstances.pageInfo.totalCount;
  expect(total).toBeGreaterThan(0);
  // Three routes to one number: a list falls into one day and one template, so both sums must
  // equal the summary as well as the plain total.
  expect([sum(days), sum(templates), all?.instanceCount]).toEqual([total, total, total]);
  const outcomes = ["onTimeCount", "lateCount", "incompleteCount", "outstandingCount"];
  // A list has exactly one outcome, so the four counts add up to the total with none left over or
  // counted twice.
  expect(outcomes.reduce((count, outcome) => count + (all?.[outcome] ?? 0), 0)).toBe(total);

  const [one] = templates;
  // The summary names a template only when the lists it counts share one. Asking for a single
  // template must therefore give its title along with the count of its group.
  const chosen = await ask({ listTemplateIds: [one?.node.listTemplate?.id] });
  expect(chosen.listInstanceStats[0]).toMatchObject({
    instanceCount: one?.node.instanceCount,
    listTemplate: { title: one?.node.listTemplate?.title },
  });
});

test("a list without a deadline is to be done until it expires", async () => {
  const count = async () => {
    const [all] = (await ask()).listInstanceStats;
    return [all?.outstandingCount, all?.incompleteCount] as [number, number];
  };
  const [toDo, missed] = await count();
  const unlimited = `SELECT id FROM ListInstance
    WHERE deadline IS NULL AND completionTime IS NULL AND isTopLevel = 1 AND displayTime <= ? LIMIT 1`;
  const now = MORNING / 1000;
  // The first parameter is the new expiry, a minute ago; the second bounds `displayTime` inside
  // the subquery. Sections are passed over by `isTopLevel`, since `isSublist: false` keeps them
  // out of the counts.
  server.database().query(`UPDATE ListInstance SET expireTime = ? WHERE id = (${unlimited})`, now - 60, now);
  // The next one opens in its place.
  expect(await count()).toEqual([toDo, missed + 1]);
});

test("a delivery stands among the lists of the day on which it was done", async () => {
  const yesterday = MORNING / 1000 - 24 * 3600;
  // Days come newest first, so index 1 is the day before the clock's, 2026-03-10 in the first
  // test.
  const countYesterdays = async () => (await ask()).allListInstanceStats.edges[1]?.node.instanceCount ?? 0;
  const before = await countYesterdays();
  // The list now appears two days before the clock and is completed one day before it. Grouped by
  // appearance it would miss yesterday's count, so the two possible rules give different results.
  server.database().query(
    `UPDATE ListInstance SET displayTime = ?, completionTime = ?, incompleteCount = 0 WHERE id = (SELECT list.id FROM ListInstance list
      JOIN ListTemplate template ON template.id = list.listId WHERE template.title = 'Receiving a delivery')`,
    yesterday - 24 * 3600,
    yesterday,
  );
  expect(await countYesterdays()).toBe(before + 1);

  const filter = { completionStatus: "COMPLETE", ...SIX_DAYS };
  for (const orderBy of ["displayTimestamp", "deadlineTimestamp"] as const) {
    const { data } = await maria.ask(
      `query Done($filter: ListInstancesFilter, $sortOrder: OrderListInstancesInput) {
        allListInstances(filter: $filter, sortOrder: $sortOrder) {
          edges { node { displayTimestamp deadlineTimestamp completionTimestamp } } } }`,
      { filter, sortOrder: { orderBy, orderDirection: "DESC" } },
    );
    const { edges } = (data as unknown as DoneLists).allListInstances;
    // A list without a deadline is placed by its completion whichever order is asked for; the
    // others go by the field named in `orderBy`.
    const times = edges.map(({ node }) =>
      node.deadlineTimestamp ? node[orderBy] : node.completionTimestamp,
    );
    expect(times).toContain(yesterday);
    expect(times).toEqual(times.toSorted((a, b) => b - a));
  }
});

test("groups come in pages", async () => {
  const all = (await ask()).allListInstanceStats.edges;
  // With the four days of the first test, pages of three hold 3 groups and then 1. A page size of
  // four or more would leave no next page.
  const first = (await ask({}, { first: 3 })).allListInstanceStats;
  const second = (await ask({}, { first: 3, after: first.pageInfo.endCursor })).allListInstanceStats;
  expect(first.pageInfo.hasNextPage).toBe(true);
  expect([...first.edges, ...second.edges]).toEqual(all);
});

test("what has not appeared yet is no history, also where it is due today", async () => {
  // The filter sets no upper bound on the time of appearance, so the server itself has to leave
  // out lists that are still to come.
  const filter = { completionStatus: "BOTH", deadlineAfterTimestamp: MORNING / 1000 };
  const { data } = await maria.ask(
    `query Due($filter: ListInstancesFilter) {
      allListInstances(filter: $filter) { edges { node { displayTimestamp } } } }`,
    { filter },
  );
  const { edges } = (data as unknown as DueLists).allListInstances;
  // Guards the next check, which an empty answer would pass.
  expect(edges.length).toBeGreaterThan(0);
  expect(edges.filter(({ node }) => node.displayTimestamp > MORNING / 1000)).toEqual([]);
});
