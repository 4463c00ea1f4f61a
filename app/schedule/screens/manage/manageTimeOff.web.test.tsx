/*
 * Drives the manager's request screens in a browser against a fake GraphQL server, from the list
 * through one time off request to the decision. The tests share `answers`, which the server reads
 * anew for each request, and `sent`, which collects the inputs of decisions that went through. A
 * test changes `answers` midway to play somebody else who edits or decides the request meanwhile.
 * What matters most is `seenTimes`: a decision has to carry the times that the manager had in
 * view.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { SyncSubscriptionRegistry } from "../../../graphql/client/SyncSubscriptionRegistry";
import { Routes, selectRouteLocation } from "../../../router";
import { connectionOf, failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../../paths";
import { getScheduleRoutes } from "../routes";

// Hour 0 of `atHour` is the start of the driven clock's today, Wed, Mar 11. Hour 48 is therefore
// midnight on Fri, Mar 13, and hour 57 is 9:00 AM that day.
driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let sent: Fields[];
let screen: TestScreen;

/**
 * Covers the whole of Friday: it ends one second before hour 72, so it reads as 1 day off and
 * doesn't touch Saturday.
 */
const request = {
  id: "off",
  type: "TIMEOFF",
  status: "PENDING_APPROVAL",
  submitTimestamp: atHour(8),
  startTimestamp: atHour(48),
  endTimestamp: atHour(72) - 1,
  reason: "Travel",
  person: ben,
  locations: [
    { id: "harbor", name: "Harborside" },
    { id: "mill", name: "Old Mill" },
  ],
};
const eventsOf = (...requests: readonly object[]) => ({
  edges: requests.map((scheduleAvailability, index) => ({
    cursor: "",
    node: { id: `event ${index}`, type: "TIMEOFF", scheduleAvailability },
  })),
  pageInfo: { hasNextPage: false },
});

beforeEach(async () => {
  sent = [];
  // Serves approving and denying alike and answers DENIED to both, so a test that approves looks
  // at `sent` and not at the status afterwards.
  const decide = ({ input }: { readonly input: Fields }) => {
    sent.push(input);
    return { scheduleAvailability: { ...request, status: "DENIED", isApproved: false } };
  };
  answers = {
    allScheduleEvents: eventsOf(request),
    scheduleAvailability: request,
    approveAvailabilityRequest: decide,
    denyScheduleAvailabilityRequest: decide,
  };
  // The server is built inside the function, so each request sees what `answers` holds at that
  // moment. Built once out here, it could miss a later change to `answers`.
  network.answer = (sentRequest) => graphQLServer(answers)(sentRequest);
  await page.viewport(390, 844);
  screen = drawScreen(<Routes routes={getScheduleRoutes(true)} />, {
    path: EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.MANAGE,
  });
  screen.signIn({ ...ana, isCompanyAdmin: true });
});

const button = (name: string | RegExp) => page.getByRole("button", { name });
/** What the server answers from now on. */
const change = (fields: object) => {
  // Starts from `request` and not from the last change, so a second call drops the fields of the
  // first.
  const changed = { ...request, ...fields };
  // The list and the single request have to change together, or the two screens would tell
  // different stories about the same id.
  Object.assign(answers, { scheduleAvailability: changed, allScheduleEvents: eventsOf(changed) });
};
const path = () => selectRouteLocation(screen.store.getState()).pathname;

test("a manager denies what somebody has asked for, and is back at the others", async () => {
  await expect.element(button(/Ben Adler.*Wants time off/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  // Set after the list has been drawn, for the screen that opens next. Two requests come back, and
  // the button there is expected to count 1 other person.
  answers.allScheduleEvents = eventsOf(request, { ...request, id: "another day off" });
  // Hours 64 to 71 are Friday from 4:00 PM to 11:00 PM, inside the time off, so the screen has to
  // warn about this shift.
  answers.allScheduleShifts = connectionOf(shiftAt(64, 71, { location: request.locations[0] }));
  await button(/Ben Adler/).click();
  await expect.element(page.getByText(/^Still on the schedule: Fri, Mar 13/)).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByText("1 day off")).toBeVisible();
  await expect.element(page.getByText("Harborside, Old Mill")).toBeVisible();
  await expect.element(button(/^1 other person has requested time off/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Deny button").click();
  await page.getByRole("textbox").fill("Inventory day");
  await button("Save").click();
  // Waits for the way back to the list first, because `sent` is read just once after it.
  await expect.poll(path).toBe(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.MANAGE);
  // The arrays must be equally long to match, so this also proves that a single decision was sent.
  expect(sent).toMatchObject([
    {
      id: "off",
      reason: "Inventory day",
      seenTimes: [atHour(48), atHour(72) - 1],
      seenLocationIds: ["harbor", "mill"],
    },
  ]);
});

test("whose requests are shown stays marked until a tap on the mark, whatever else is chosen", async () => {
  screen.answers.people = [ana, ben];
  // Gives nothing as soon as the filter names a person. "No matches found" thus shows that the
  // chosen person is still part of the query.
  answers.allScheduleEvents = ({ filter }: { readonly filter: { readonly personIds: readonly string[] } }) =>
    filter.personIds.length > 0 ? eventsOf() : eventsOf(request);
  await button("People").click();
  await page.getByRole("checkbox", { name: "Ana Ruiz" }).click();
  await button("Apply").click();
  // The first tap turns "Trades" on and the second turns it off again. The mark for the person has
  // to stay pressed through both.
  for (const isOn of ["true", "false"]) {
    await button("Trades").click();
    await expect.element(button("Trades")).toHaveAttribute("aria-pressed", isOn);
    await expect.element(button("1 Person")).toHaveAttribute("aria-pressed", "true");
    await expect.element(page.getByText("No matches found")).toBeVisible();
  }
  // Ben's request comes back only if this tap empties `personIds`.
  await button("1 Person").click();
  await expect.element(button(/Ben Adler/)).toBeVisible();
});

test("a manager's own request is for another one to decide", async () => {
  // Ana is the one signed in. The fake server ignores `excludePersonIds`, so her own request can
  // be opened from the list here.
  change({ person: ana });
  await button(/Ana Ruiz/).click();
  await expect.element(page.getByText("Another manager decides on your own request.")).toBeVisible();
  // `elements()` looks once and doesn't wait, so it has to follow the awaited text. Before the
  // screen is drawn, it would find no buttons either.
  for (const name of ["Approve button", "Deny button"]) expect(button(name).elements()).toEqual([]);
});

test("who opens a request again sees and approves its new hours", async () => {
  change({ startTimestamp: atHour(57), endTimestamp: atHour(61) });
  // A locator searches anew whenever it is used, so it can be made before the chips exist and
  // serves both visits.
  const times = button("Time chip");
  await button(/Ben Adler/).click();
  await expect.element(times.first()).toHaveTextContent("9:00 AM");
  await button("Go back").click();
  // From 9:00 AM to 1:00 PM the request moves to 11:00 AM to 8:00 PM. Had the second visit kept
  // the first answer, the approval would carry hours 57 and 61.
  change({ startTimestamp: atHour(59), endTimestamp: atHour(68) });
  await button(/Ben Adler/).click();
  await expect.element(times.first()).toHaveTextContent("11:00 AM");
  await expect.element(times.last()).toHaveTextContent("8:00 PM");
  await button("Approve button").click();
  await expect.poll(() => sent).toMatchObject([{ seenTimes: [atHour(59), atHour(68)] }]);
});

test("a reason that was typed over old days is none against new ones", async () => {
  await button(/Ben Adler/).click();
  await button("Deny button").click();
  await page.getByRole("textbox").fill("Inventory day");
  change({ endTimestamp: atHour(96) - 1 });
  // Every attempt of the poll asks again and then reads the text drawn so far, so a new answer
  // shows up in a later attempt.
  const readAgain = () => {
    SyncSubscriptionRegistry.askServerAgain();
    return screen.place.textContent;
  };
  await expect.poll(readAgain).toContain("2 days off");
  await button("Save").click();
  // The screen already says 2 days, yet the decision carries the end at hour 72 less a second,
  // which was in view when the reason was begun.
  await expect.poll(() => sent).toMatchObject([{ seenTimes: [atHour(48), atHour(72) - 1] }]);
});

test("who decides after somebody else reads that, and what was decided", async () => {
  await button(/Ben Adler/).click();
  // The request must be on the screen as pending before the answers change. Otherwise it could
  // arrive already denied, without a button to tap.
  await expect.element(button("Approve button")).toBeVisible();
  answers.approveAvailabilityRequest = failing("Cleo has denied this request.");
  change({ status: "DENIED", approver: { id: "cleo", firstName: "Cleo" } });
  await button("Approve button").click();
  await expect.element(page.getByText("Cleo has denied this request.")).toBeVisible();
  await expect.element(page.getByText("Denied by Cleo")).toBeVisible();
});

test("who decides on days that have changed since sees them, and decides anew with the same reason", async () => {
  await button(/Ben Adler/).click();
  // Kept to be put back below. The failing answer in between adds nothing to `sent`, which is why
  // one decision is expected at the end.
  const decide = answers.denyScheduleAvailabilityRequest;
  answers.denyScheduleAvailabilityRequest = failing("This request has changed since you opened it.");
  change({ endTimestamp: atHour(96) - 1 });
  await button("Deny button").click();
  await page.getByRole("textbox").fill("Inventory day");
  await button("Save").click();
  await expect.element(page.getByText("This request has changed since you opened it.")).toBeVisible();
  await expect.element(page.getByText("2 days off")).toBeVisible();
  // Sending the same decision again would carry the old days, so the screen must not offer that.
  expect(button("Try again").elements()).toEqual([]);
  answers.denyScheduleAvailabilityRequest = decide;
  await button("Deny button").click();
  // Nothing is typed this time: the reason from the refused attempt has to be in the form still.
  await button("Save").click();
  const seenTimes = [atHour(48), atHour(96) - 1];
  await expect.poll(() => sent).toMatchObject([{ reason: "Inventory day", seenTimes }]);
});
