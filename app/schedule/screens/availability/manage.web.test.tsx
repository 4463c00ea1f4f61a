/*
 * Drives the screens on which a manager decides a request, in a browser and against an invented
 * server. `open` draws the screen for a path, signs the manager in and waits for the request; the
 * tests then press buttons and compare the recorded inputs with what should have been sent.
 * Answers given to `open` replace the default ones of the same name.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf, failing, type Fields } from "../../../testing/answers";
import { availabilityRecord, dayFromToday } from "../../../testing/availability";
import { driveClock } from "../../../testing/clock";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { getSeenWeek } from "../../availability/seenTimes";
import Schedule from "../Schedule";

driveClock();
const network = fakeNetwork();
const manager = { ...ana, roles: [{ id: "manager", isSchedulingAdmin: true }] };

/**
 * The hours are a length, not an end: `monday("12:00", 6)` reads as 12:00 PM – 6:00 PM on screen.
 */
const monday = (from: string, hours: number) => ({
  day: "MONDAY",
  from,
  hours,
  locations: [{ id: "mill", name: "Old Mill" }],
});
const asked = availabilityRecord("asked", "PENDING_APPROVAL", 9, [monday("12:00", 6)], { person: ben });
const current = availabilityRecord("current", "APPROVED", -90, [monday("9:00", 8)], { person: ben });
/**
 * Belongs to another person and starts at 3:00 AM, an hour that the other two weeks don't have, so
 * a test can tell by it whether a week of the wrong person gets in.
 */
const somebodyElses = availabilityRecord("other", "APPROVED", -5, [monday("3:00", 1)], { person: ana });

const open = async (answers: Fields, path = "/schedule/manageAvailability/asked") => {
  const inputs: Fields[] = [];
  // Notes the input before it answers. An answer that replaces one of these, as `failing` does,
  // therefore leaves nothing in `inputs`.
  const heard =
    (answer: () => unknown) =>
    async ({ input }: { readonly input: Fields }) => {
      inputs.push(input);
      return answer();
    };
  network.answer = graphQLServer({
    scheduleAvailabilityGroup: () => asked,
    allScheduleAvailabilityGroups: connectionOf(somebodyElses, current),
    allScheduleAvailabilities: connectionOf(),
    settings: { dayStartHour: 4 },
    approveScheduleAvailabilityGroup: heard(() => ({})),
    denyScheduleAvailabilityGroup: heard(() => ({})),
    ...answers,
  });
  drawScreen(<Schedule />, { path }).signIn(manager);
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  return { inputs };
};
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

test("a new week stands beside the one that it replaces, of the same person", async () => {
  const { inputs } = await open({});
  await expect.element(page.getByLabelText("No longer: 9:00 AM – 5:00 PM")).toBeVisible();
  await expect.element(page.getByLabelText("New: 12:00 PM – 6:00 PM")).toBeVisible();
  expect(page.getByText(/3:00 AM/).elements()).toEqual([]);
  await expect.element(page.getByText("Old Mill")).toBeVisible();
  await press("Deny button");
  await page.getByRole("textbox").fill("Too late");
  await press("Save");
  await expect
    .poll(() => inputs)
    .toMatchObject([{ id: "asked", reason: "Too late", seenTimes: getSeenWeek(asked) }]);
  await expect.element(page.getByText("Availability request")).not.toBeInTheDocument();
});

test("of two managers the second one reads that the first was faster, and sees the decision", async () => {
  // The server's answer reads this variable at each query, so changing it after the screen is open
  // plays the part of the other manager.
  let status = "PENDING_APPROVAL";
  const { inputs } = await open({
    scheduleAvailabilityGroup: () => ({ ...asked, status, approver: status === "APPROVED" ? ana : null }),
    denyScheduleAvailabilityGroup: failing("Ana has already approved this request."),
  });
  status = "APPROVED";
  await press("Deny button");
  await press("Save");
  await expect.element(page.getByText("Ana has already approved this request.")).toBeVisible();
  await expect.element(page.getByText("Approved by Ana")).toBeVisible();
  expect(page.getByRole("button", { name: "Approve button" }).elements()).toEqual([]);
  // The refused denial isn't recorded, because its answer replaced the recording one; the empty
  // list shows that no approval was sent.
  expect(inputs).toEqual([]);
});

test("a decision is replaced by whoever has seen it", async () => {
  const denied = { ...asked, status: "DENIED", approver: ana, approvedTimestamp: dayFromToday(-1) };
  const { inputs } = await open({ scheduleAvailabilityGroup: denied });
  expect(page.getByRole("button", { name: "Deny button" }).elements()).toEqual([]);
  await press("Approve button");
  // The time of the decision that was on screen goes along with the new one.
  await expect.poll(() => inputs).toMatchObject([{ id: "asked", approvedTimestamp: dayFromToday(-1) }]);
});

test("whoever approves a first week hears what that takes away", async () => {
  // A single older record brings up the question about clearing; by default `open` answers with
  // none.
  const { inputs } = await open({ allScheduleAvailabilities: connectionOf({ id: "old" }) });
  await press("Approve button");
  await expect.element(page.getByText("Clearing old requests")).toBeVisible();
  await press("Discard");
  await expect.element(page.getByText("Clearing old requests")).not.toBeInTheDocument();
  // Discard must close the question without deciding anything.
  expect(inputs).toEqual([]);
  await press("Approve button");
  await press("Submit");
  await expect.poll(() => inputs).toHaveLength(1);
});

test("an exception is decided on its own screen", async () => {
  // `open` records only the two decisions on weeks, so this test keeps a list of its own.
  const inputs: Fields[] = [];
  await open(
    {
      scheduleAvailabilityException: { ...asked, intervalAmount: 3 },
      approveScheduleAvailabilityException: async ({ input }: { readonly input: Fields }) => {
        inputs.push(input);
        return {};
      },
    },
    "/schedule/manageAvailabilityException/asked",
  );
  await expect.element(page.getByText("Every 3 weeks")).toBeVisible();
  await press("Approve button");
  await expect.poll(() => inputs).toMatchObject([{ id: "asked" }]);
});
