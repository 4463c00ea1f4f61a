/*
 * Checks the counts of reports, the history of lists and the access to records of other locations,
 * by asking a local server whose databases get rows written straight into them. The tests share
 * this server and its data, so their order matters: the third one adds a list within the year that
 * the second one counts. The first one writes lists of the last hour, which lie outside that year.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { idOf } from "../../app/core/uuid";
import { ListInstance } from "../../app/database/entities";
import { getCompletionFilter } from "../../app/reports/savedFilter";
import { driveClock, MORNING } from "../../app/testing/clock";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { places } from "../demo/content/places";
import { locationIdOf, personIdOf, templateIdOf } from "../demo/location";
import { savedReports } from "../demo/reports";
import { createWriter } from "../demo/rows";

driveClock();
/**
 * The server's clock stands still at MORNING, so its time and the now below agree and no list
 * changes its state while the tests run.
 */
const server = await startLocalServer({ clock: { now: () => MORNING } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));

const DAY = 24 * 3600;
/**
 * Rows and filters hold seconds, while MORNING is in milliseconds.
 */
const now = MORNING / 1000;
/** A year that ends before the demo's own lists begin. */
const YEAR = { displayAfterTimestamp: now - 365 * DAY, displayBeforeTimestamp: now - 10 * DAY };
/**
 * Seconds from the deadline to the completion: -60 is a minute early, 60 a minute late, and null
 * means that the list was never completed.
 */
const OUTCOMES = { onTime: -60, late: 60, missed: null } as const;
const locationIds = places.map(({ name }) => toGlobalId("Location", locationIdOf(name)));

/** Writes one list for each outcome, each on another day. */
const writeLists = (place: string, title: string, outcomes: readonly (keyof typeof OUTCOMES)[]) => {
  // Each location has a database of its own, so the writer must be made for the place whose lists
  // it writes.
  const locationId = locationIdOf(place);
  const write = createWriter(server.database(locationId));
  outcomes.forEach((outcome, at) => {
    // The lists were shown 20, 50, 80 and 110 days ago, all within YEAR, which reaches from 365 to
    // 10 days back. Even the newest is long past its expireTime, so one without a completion
    // counts as missed.
    const displayTime = now - (20 + at * 30) * DAY;
    const deadline = displayTime + 3600;
    const done = OUTCOMES[outcome];
    write(ListInstance, {
      id: idOf(place, title, at),
      listId: templateIdOf({ title }),
      locationId,
      displayTime,
      deadline,
      expireTime: deadline + 3600,
      completionTime: done === null ? null : deadline + done,
      isTopLevel: 1,
    });
  });
};
/**
 * The first two places of the demo; the empty defaults just satisfy the type checker.
 */
const [here = "", there = ""] = places.map(({ name }) => name);
// Together with the next line this gives 2 lists on time, 2 late and 2 missed. The other location
// adds 1 late and 2 missed, so both have 9 lists in all.
writeLists(here, "Safety walk", ["onTime", "onTime", "late", "missed"]);
writeLists(here, "Restroom check", ["missed", "late"]);
writeLists(there, "Safety walk", ["late", "missed", "missed"]);

test("a list that was submitted with open items is missed, as are these items, but measured food is done", async () => {
  const displayTime = now - 3600;
  const write = createWriter(server.database(locationIdOf(here)));
  // Writes a list that was completed a minute ago, an hour before its deadline passes, with 4
  // items on time and 2 open. The fields in more come last, so they replace these defaults.
  const submit = (name: string, more: object) =>
    write(ListInstance, {
      id: idOf(name),
      listId: templateIdOf({ title: "Safety walk" }),
      locationId: locationIdOf(here),
      displayTime,
      deadline: now + 3600,
      completionTime: now - 60,
      onTimeCount: 4,
      incompleteCount: 2,
      isTopLevel: 1,
      ...more,
    });
  submit("ended early", {});
  submit("done", { incompleteCount: 0 });
  // Differs from the first list just by belonging to a process, which is what makes it done in
  // spite of its open items.
  submit("check of a process", { workflowInstanceId: idOf("process") });
  const listTemplateIds = [toGlobalId("ListTemplate", templateIdOf({ title: "Safety walk" }))];
  // Both bounds are the same second, which narrows the filter to lists shown at exactly that time.
  // This relies on the bounds being inclusive.
  const filter = { displayAfterTimestamp: displayTime, displayBeforeTimestamp: displayTime, listTemplateIds };
  const counts = "completeOnTimeCount missedCount inProgressPastDueCount inProgressToDoCount";
  const query = `query Items($filter: CompletionStatsFilter!, $missed: ListInstancesFilter!, $done: ListInstancesFilter!) {
    allItemCompletionStatsSummary(filter: $filter) { ${counts} }
    allListsCompletionStatsSummary(filter: $filter) { ${counts} }
    missed: listInstances(filter: $missed) { id }
    done: listInstances(filter: $done) { id } }`;
  const missed = { ...filter, completionStatus: "INCOMPLETE" };
  const done = { ...filter, completionStatus: "COMPLETE" };
  // Three lists with 4 items on time make 12, and the open items of the first and the third make 2
  // + 2 = 4 missed. Counted as lists, just the first is missed and the other two are on time. What
  // is missed shows up again as past due.
  expect(await ask(query, { filter, missed, done })).toEqual({
    allItemCompletionStatsSummary: {
      completeOnTimeCount: 12,
      missedCount: 4,
      inProgressPastDueCount: 4,
      inProgressToDoCount: 0,
    },
    allListsCompletionStatsSummary: {
      completeOnTimeCount: 2,
      missedCount: 1,
      inProgressPastDueCount: 1,
      inProgressToDoCount: 0,
    },
    missed: [{ id: toGlobalId("ListInstance", idOf("ended early")) }],
    done: [expect.anything(), expect.anything()],
  });
});

/**
 * Names what the last test reads from its answer. Nothing checks this shape at run time.
 */
interface ItemsAnswer {
  readonly itemResults: readonly object[];
  readonly allItemCompletionStatsSummary: {
    readonly totalDoneCount: number;
    readonly inProgressToDoCount: number;
  };
}

/**
 * Fails the test at once if the answer has errors. The type never fits wherever a caller assigns
 * it, so each caller states its own shape. The test above can use this constant because test
 * bodies run after the whole module has been evaluated.
 */
const ask = async (query: string, variables: object) => {
  const { data, errors } = await maria.ask(query, variables);
  expect(errors).toBeUndefined();
  return data as never;
};

test("reports and history count the same lists, of one location or of several", async () => {
  const query = `query Year($filter: CompletionStatsFilter!, $lists: ListInstancesFilter!, $past: ListInstanceStatsFilter!) {
    allListsCompletionStatsSummary(filter: $filter) { completeOnTimeCount completeLateCount missedCount totalDoneCount }
    allListsCompletionStats(filter: $filter, sortOrder: { orderBy: completePercent, orderDirection: "DESC" }) {
      edges { node { totalDoneCount listTemplate { title } } } }
    listInstances(filter: $lists) { id }
    listInstanceStats(filter: $past) { onTimeCount lateCount incompleteCount totalCount } }`;
  const askFor = (ids: readonly string[]) => {
    const filter = { ...YEAR, locationIds: ids, isSublist: false };
    // The history gets no locationIds, so it stays with the one location in both calls, and the
    // same past is expected twice.
    return ask(query, { filter, lists: filter, past: { ...YEAR, isSublist: false } });
  };
  const past = [{ onTimeCount: 2, lateCount: 2, incompleteCount: 2, totalCount: 6 }];
  const line = (title: string, totalDoneCount: number) => ({
    node: { totalDoneCount, listTemplate: { title } },
  });
  // The lines are sorted by the share of completed lists, late ones included: 3 of 4 safety walks,
  // or 0.75, come before 1 of 2 restroom checks, or 0.5.
  expect(await askFor(locationIds.slice(0, 1))).toMatchObject({
    allListsCompletionStatsSummary: {
      completeOnTimeCount: 2,
      completeLateCount: 2,
      missedCount: 2,
      totalDoneCount: 6,
    },
    allListsCompletionStats: { edges: [line("Safety walk", 4), line("Restroom check", 2)] },
    listInstances: { length: 6 },
    listInstanceStats: past,
  });
  // With both locations 4 of 7 safety walks are completed, about 0.57, which still puts them
  // before the restroom checks at 0.5.
  expect(await askFor(locationIds)).toMatchObject({
    allListsCompletionStatsSummary: { completeOnTimeCount: 2, completeLateCount: 3, missedCount: 4 },
    allListsCompletionStats: { edges: [line("Safety walk", 7), line("Restroom check", 2)] },
    listInstances: { length: 9 },
    listInstanceStats: past,
  });
});

test("a list of another location opens for whoever may see it there", async () => {
  writeLists(there, "Weekly inventory", ["missed"]);
  const query = "query List($id: ID!) { listInstance(id: $id) { listTemplate { title } } }";
  // Opens the list that writeLists wrote first for a title, since its id is made from the place,
  // the title and the position 0.
  const open = (title: string, person: typeof maria) =>
    person.ask(query, { id: toGlobalId("ListInstance", idOf(there, title, 0)) });
  const priya = await signInPerson(server.address, personIdOf("Priya Raman"));
  const listOf = (title: string) => ({ data: { listInstance: { listTemplate: { title } } } });
  expect(await open("Safety walk", priya)).toEqual(listOf("Safety walk"));
  expect(await open("Weekly inventory", maria)).toEqual(listOf("Weekly inventory"));
  // Both lists lie in the same other location, so the refusal hangs on the list itself and not
  // just on the place. It comes as an error, not as an empty answer.
  expect(await open("Weekly inventory", priya)).toMatchObject({ errors: [{ message: "UNAUTHORIZED" }] });
});

test("a note of another location opens for whoever reads the logbook there", async () => {
  // The id of the note is not known beforehand, so it is looked up by its author in the other
  // location's database.
  const [note] = server
    .database(locationIdOf(there))
    .query("SELECT id FROM Note WHERE authorId = ?", personIdOf("Tom Becker"));
  const text = `{ node(id: "${toGlobalId("Note", String(note?.id))}") { ... on Note { author { firstName } } } }`;
  expect(await ask(text, {})).toEqual({ node: { author: { firstName: "Tom" } } });
  const priya = await signInPerson(server.address, personIdOf("Priya Raman"));
  // Here a refusal looks like a note that does not exist: null, and no error.
  expect(await priya.ask(text)).toEqual({ data: { node: null } });
});

test("what the lists of a report have asked is as much as it counts", async () => {
  const report = savedReports.find(({ reportType }) => reportType === "COMPLETION");
  const [location = ""] = locationIds;
  // The filter is built from the report's saved fields on this side, while itemResults gets just
  // the report's id and the server builds its own. The test holds the two paths together.
  const filter = getCompletionFilter({
    fields: report?.fields,
    settings: null,
    locationId: location,
    allLocationsEnabled: false,
  });
  const { itemResults, allItemCompletionStatsSummary: counts }: ItemsAnswer = await ask(
    `query Items($id: ID!, $filter: CompletionStatsFilter!) {
      itemResults(filter: { reportFilterId: $id }) { id }
      allItemCompletionStatsSummary(filter: $filter) { totalDoneCount inProgressToDoCount } }`,
    { id: report?.id, filter },
  );
  // Without this, two empty results would agree and the next line would prove nothing.
  expect(counts.totalDoneCount).toBeGreaterThan(0);
  expect(itemResults).toHaveLength(counts.totalDoneCount + counts.inProgressToDoCount);
});
