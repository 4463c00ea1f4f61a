/*
 * Checks what different people get to see of one schedule: shifts, hours, days, locations and
 * roles. The tests share the schedule started at the top, and shifts added by one stay there for
 * those after it, so each group of added shifts has days of its own. Questions go through GraphQL
 * as a signed-in person, which lets the same one be compared between Maria, who makes the
 * schedule, and Priya, who doesn't.
 */
import { expect, test } from "vitest";
import { nodesOf, personGid, startSchedule } from "./testSchedule";

const { addShift, at, now, server, signIn } = await startSchedule();
const maria = await signIn("Maria Alvarez");
const priya = await signIn("Priya Raman");

test("a person's shifts come from all locations, with where they are", async () => {
  // The two calls differ only in this flag. Ascending start times and `first: 4` make the expected
  // page exact, with the other location's shift as its fourth row.
  const find = async (everywhere: boolean) => {
    const { allScheduleShifts } = await maria.read(
      `allScheduleShifts(filter: { personId: "${personGid("Marcus Bell")}", includeAllLocations: ${everywhere},
          endingAfterTimestamp: ${now} }, sortOrder: { orderBy: "startTime", orderDirection: "ASC" }, first: 4)
        { edges { node { location { name } stations { name } } } }`,
    );
    return nodesOf<{ location: { name: string }; stations: { name: string }[] }>(allScheduleShifts).map(
      ({ location, stations }) => [location.name, stations[0]?.name],
    );
  };
  expect((await find(false)).map(([location]) => location)).not.toContain("Old Mill Kitchen");
  expect(await find(true)).toEqual([
    ["Harborside Kitchen", "Terrace"],
    ["Harborside Kitchen", "Terrace"],
    ["Harborside Kitchen", "Terrace"],
    ["Old Mill Kitchen", "Dish room"],
  ]);
});

test("a shift tells whoever looks at it what it adds to their week", async () => {
  const shift = addShift("Tom Becker", 0, [8, 16]);
  addShift("Priya Raman", 1, [8, 14]);
  addShift("Priya Raman", 2, [8, 12], { place: "Old Mill Kitchen" });
  addShift("Priya Raman", 7, [8, 12]);
  const { scheduleShift } = await priya.read(
    `scheduleShift(parentId: "${shift}") { startTimestamp currentHours projectedHours isReleased swapRequest { id } }`,
  );
  // Priya looks at Tom's shift, so the hours are hers: 6 and 4 from two locations make 10, and
  // Tom's 8 would make 18. Her shift on day 7 belongs to the next week and doesn't count.
  expect(scheduleShift).toEqual({
    startTimestamp: at(0, 8),
    currentHours: 10,
    projectedHours: 18,
    isReleased: false,
    swapRequest: null,
  });
});

test("only whoever makes the schedule sees what is not published yet", async () => {
  addShift("Tom Becker", 12, [8, 16]);
  // The start time alone picks the row, so another shift starting at that moment would become
  // unpublished too.
  server
    .database()
    .query("UPDATE ScheduleShift SET currentPublishedVersion = 0 WHERE startTime = ?", at(12, 8));
  const count = async (who: typeof maria, wanted: string) => {
    const { allScheduleShifts } = await who.read(
      `allScheduleShifts(filter: { startingAfterTimestamp: ${at(12, 0)}, endingBeforeTimestamp: ${at(13, 0)} ${wanted} })
        { edges { node { id } } }`,
    );
    return nodesOf(allScheduleShifts).length;
  };
  expect(await count(maria, "")).toBe(0);
  // Asking is not enough: for Priya the flag is dropped without an error, and the count stays 0.
  expect(await count(priya, "includeUnpublished: true")).toBe(0);
  expect(await count(maria, "includeUnpublished: true")).toBe(1);
});

test("people are scheduled where their roles are, and managers act for them where they make the schedule", async () => {
  const find = async (who: typeof maria, onlyOwn: boolean) => {
    const { person } = await who.read(
      `person(id: "${personGid("Tom Becker")}") { schedulingLocations(filter: { schedulingAdminOnly: ${onlyOwn} }) { name } }`,
    );
    return (person as { schedulingLocations: { name: string }[] }).schedulingLocations.map(
      ({ name }) => name,
    );
  };
  expect(await find(priya, false)).toEqual(["Harborside Kitchen", "Old Mill Kitchen"]);
  // The question is about Tom each time, but this filter depends on who asks: Maria makes the
  // schedule at both locations, Priya at neither.
  expect(await find(maria, true)).toEqual(["Harborside Kitchen", "Old Mill Kitchen"]);
  expect(await find(priya, true)).toEqual([]);
});

test("the schedule is published to the end of next week, with a note for everybody", async () => {
  const { allScheduleDays, settings } = await priya.read(
    `allScheduleDays(filter: { startTimestamp: ${now} }) { edges { node { dayTimestamp } } }
      settings(filter: {}) { schedulingNote allowPreferred }`,
  );
  const days = nodesOf<{ dayTimestamp: number }>(allScheduleDays).map(({ dayTimestamp }) => dayTimestamp);
  expect(days).toHaveLength(10);
  // Timestamps are in seconds while `Date` takes milliseconds. A `getDay` of 0 is Sunday, in the
  // time zone of the machine that runs the test.
  expect(new Date(days.at(-1)! * 1000).getDay()).toBe(0);
  expect((settings as { schedulingNote: string }).schedulingNote.split("\n")).toHaveLength(7);
});

test("somebody's roles are those of all locations, with a shift those of its own", async () => {
  const rolesAt = async (place: string) => {
    const shift = addShift("Tom Becker", 3, [8, 12], { place });
    const { scheduleShift } = await priya.read(
      `scheduleShift(parentId: "${shift}") { person { roles { name } } }`,
    );
    return (scheduleShift as { person: unknown }).person;
  };
  const [manager, cook] = [{ name: "General manager" }, { name: "Kitchen" }];
  // Seen through a shift, Tom has only the roles of that shift's location: one here, two at the
  // other.
  expect(await rolesAt("Harborside Kitchen")).toEqual({ roles: [cook] });
  expect(await rolesAt("Old Mill Kitchen")).toEqual({ roles: [manager, cook] });
  const { person } = await priya.read(`person(id: "${personGid("Tom Becker")}") { roles { name } }`);
  expect(person).toEqual({ roles: expect.arrayContaining([manager, cook]) });
});
