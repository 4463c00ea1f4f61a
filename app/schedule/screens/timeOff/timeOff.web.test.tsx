/*
 * Runs the time off pages in a browser against a fake GraphQL server and checks what people read
 * and what is sent. Before each test the shared answers are filled afresh and the record of sent
 * inputs is emptied; a test then swaps single answers, also halfway through, to make the server
 * refuse, wait or change its mind. The open helper draws the routes and signs somebody in, after
 * which the tests press buttons by their accessible names. The cases cover refusals, changes of
 * person, approved requests, edits from another device, entry of days and times, and acting for
 * others.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { recentEntries } from "../../../core/logging";
import { SyncSubscriptionRegistry } from "../../../graphql/client/SyncSubscriptionRegistry";
import { Routes, selectRouteLocation } from "../../../router";
import { updateSetting } from "../../../state/settings/deviceSettings";
import { failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../../paths";
import { getScheduleRoutes } from "../routes";
import Schedule from "../Schedule";

// The expected dates hang on this clock. The tests read atHour(48) as the start of Friday, March
// 13, and atHour(40) as 4 PM on the day before.
driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let sent: Fields[];
let screen: TestScreen;

const [harbor, mill, quay] = ["harbor", "mill", "quay"].map((id) => ({
  id: toGlobalId("Location", id),
  name: id,
}));
/**
 * Covers the whole of March 13: the end is one less than the start of the next day, so the request
 * doesn't reach into March 14.
 */
const request = {
  id: "off",
  type: "TIMEOFF",
  status: "PENDING_APPROVAL",
  startTimestamp: atHour(48),
  endTimestamp: atHour(72) - 1,
  reason: "Travel",
  person: ana,
  locations: [harbor],
};
/**
 * Makes an answer that records the input before it returns the payload. Answers made with failing
 * leave no trace in sent, so sent lists just the mutations that went through.
 */
const answering =
  (payload: object) =>
  ({ input }: { readonly input: Fields }) => {
    sent.push(input);
    return payload;
  };

const listOf = (node: object) => ({ edges: [{ node, cursor: "" }], pageInfo: { hasNextPage: false } });

beforeEach(async () => {
  sent = [];
  answers = {
    person: { id: ana.id, schedulingLocations: [harbor, mill, quay] },
    scheduleAvailability: request,
    allScheduleAvailabilities: listOf(request),
    createScheduleAvailability: answering({ scheduleAvailability: request }),
    updateScheduleAvailability: answering({ scheduleAvailability: request }),
    cancelScheduleAvailabilityRequest: answering({ deletedId: "off" }),
  };
  // Reads answers anew for each request, which is why a test can replace an entry after the page
  // is open. A test that replaces network.answer itself is undone here before the next one.
  network.answer = (sentRequest) => graphQLServer(answers)(sentRequest);
  await page.viewport(390, 844);
});

const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const route = () => selectRouteLocation(screen.store.getState());

/**
 * The same flag picks the routes and makes the person an admin, so that the two can't disagree
 * within a test.
 */
const open = (path: string, isManager = false) => {
  screen = drawScreen(<Routes routes={getScheduleRoutes(isManager)} />, {
    path: EXTERNAL_ROOT_PATH + path,
    answers: { people: [ben] },
  });
  screen.signIn({ ...ana, isCompanyAdmin: isManager });
};
/**
 * Comes to the request through its card, so the page starts from the list's copy. The card is
 * found by its pending status, so the list has to hold a pending request even where the single
 * request is answered as approved.
 */
const openList = async () => {
  open(SCHEDULING_ROUTES.TIME_OFF_OVERVIEW);
  await page.getByRole("button", { name: "Time off request card for Pending review..." }).click();
};

/**
 * Picks two days in a row: the default 17 gives March 17 and 18, which the form counts as 2 days
 * off.
 */
const chooseDays = async (first = 17) => {
  await button("Tap to select date...").click();
  await page.getByRole("button", { name: new RegExp(`March ${first}`) }).click();
  await page.getByRole("button", { name: new RegExp(`March ${first + 1}`) }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Go back" }).click();
};

/** How the server refuses time off at the harbor. */
const refusal = `No. errorMap:${JSON.stringify({ ERROR_TIMEOFF_BLOCKED_DATE: ["harbor"] })}`;

// Starts with all three locations and takes quay away, which leaves harbor and mill. The server
// refuses harbor, so the second attempt asks for mill alone, and the retry after a further failure
// must still ask for mill alone.
test("time off is asked for where it was chosen and is possible, once the server has refused the rest", async () => {
  answers.createScheduleAvailability = failing(refusal);
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await page.getByText("All locations selected").click();
  await page.getByText("quay").click();
  await button("Save").click();
  await button("Submit request button").click();
  await expect.element(page.getByText("* Required")).toBeVisible();
  await button("Quick reason response - Family").click();
  await chooseDays();
  await expect.element(page.getByText("2 days off")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  await button("Submit request button").click();
  await expect.element(page.getByText("Nobody gets time off on one of these days.")).toBeVisible();
  answers.createScheduleAvailability = failing("Later, please.");
  await button("Request it where it is possible").click();
  await expect.element(page.getByText("Later, please.")).toBeVisible();
  answers.createScheduleAvailability = answering({ scheduleAvailability: request });
  await button("Try again").click();
  await expect.element(page.getByText("Time off request submitted successfully.")).toBeVisible();
  // A match against an array also checks its length, so this proves that exactly one request went
  // through.
  expect(sent).toMatchObject([
    { allLocations: false, locationIds: [mill!.id], reason: "Family", allDay: true, type: "TIMEOFF" },
  ]);
  // Somebody who asks for themselves must not send an approval, not even a false one.
  expect(sent[0]).not.toHaveProperty("isApproved");
});

test("what one person is refused is not offered to the next", async () => {
  // The log shows that the refusal has arrived. Without waiting for it, the check that the next
  // person sees nothing could pass simply because it came too early. The count is compared with an
  // earlier one, since the log may hold entries from before.
  const countRefusals = () =>
    recentEntries().filter(({ signature }) => signature === "TIME_OFF_NOT_SUBMITTED").length;
  const refusals = countRefusals();
  const answer = Promise.withResolvers<never>();
  answers.createScheduleAvailability = () => answer.promise;
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await button("Quick reason response - Family").click();
  await chooseDays();
  await button("Submit request button").click();
  screen.signOut();
  screen.signIn(ben);
  // The refusal arrives while the second person is signed in. The first one reads it on coming
  // back, but as a plain message: the offer to go on with the other locations is gone.
  answer.reject(new Error(refusal));
  await expect.poll(countRefusals).toBe(refusals + 1);
  await expect.element(page.getByText("No.", { exact: true })).not.toBeInTheDocument();
  screen.signIn(ana);
  await expect.element(page.getByText("No.", { exact: true })).toBeVisible();
  await expect.element(button("Request it where it is possible")).not.toBeInTheDocument();
});

// Holds the server's answer back while the person changes. The success must not close the second
// person's form or carry anything into it, and the first person must find an empty form
// afterwards.
test("a request that is being sent at a sign-out is sent once, and nobody else comes to its page", async () => {
  const answer = Promise.withResolvers<void>();
  answers.createScheduleAvailability = async (given: { readonly input: Fields }) => {
    await answer.promise;
    return answering({ scheduleAvailability: request })(given);
  };
  const path = EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.TIME_OFF_REQUEST;
  screen = drawScreen(<Schedule />, { path });
  // A change of person leads back to the root. Waiting for that first keeps the redirect from
  // overtaking the push.
  const openFromStart = async () => {
    await expect.poll(() => route().pathname).toBe(EXTERNAL_ROOT_PATH);
    screen.store.history.push(path);
  };
  screen.signIn();
  await button("Quick reason response - Family").click();
  await chooseDays();
  await button("Submit request button").click();
  screen.signIn(ben);
  await openFromStart();
  // Other days than the first person's 17 and 18, so that the check for March 20 below can tell
  // whose form is on screen.
  await chooseDays(20);
  answer.resolve();
  await expect.element(page.getByText("Time off request submitted successfully.")).toBeVisible();
  await expect.element(page.getByText("Mar 20, Fri")).toBeVisible();
  screen.signIn();
  await openFromStart();
  await expect.element(button("Tap to select date...")).toBeVisible();
  expect(sent).toHaveLength(1);
});

// March 12 and 13 are chosen so that both warnings appear: the shift lies on the 12th and the
// existing request on the 13th. Neither may block the sending.
test("who asks for days again, or has a shift then, is told, and can still send it", async () => {
  answers.allScheduleShifts = listOf(shiftAt(40, 47, { location: harbor }));
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await button("Quick reason response - Family").click();
  await chooseDays(12);
  await expect.element(page.getByText("Already requested: Fri, Mar 13, all day")).toBeVisible();
  await expect
    .element(page.getByText("Still on the schedule: Thu, Mar 12, 4:00 PM – 11:00 PM, harbor"))
    .toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Submit request button").click();
  await expect.element(page.getByText("Time off request submitted successfully.")).toBeVisible();
});

// The list says pending while the server says approved, and the page has to go by the server. A
// new reason alone needs no new decision, so no question about the approval may come before the
// sending.
test("who corrects a reason asks for nothing else, whatever they have looked at", async () => {
  answers.updateScheduleAvailability = failing(refusal);
  answers.scheduleAvailability = { ...request, status: "APPROVED" };
  await openList();
  await expect.element(page.getByText("harbor", { exact: true })).toBeVisible();
  // With 14 days of notice the request now starts too early for a new one. Opening and leaving the
  // date picker must not move its start to a permitted day.
  screen.store.dispatch(updateSetting("daysBeforeTimeOff", 14));
  await button("Time off request menu").click();
  await page.getByRole("menuitem", { name: "Edit" }).click();
  await button("Open date picker").first().click();
  await page.getByRole("dialog").getByRole("button", { name: "Go back" }).click();
  await page.getByRole("textbox", { name: "Reason input" }).fill("Travel by train");
  expect(page.getByText(/^Already requested/).elements()).toEqual([]);
  await button("Save edit button").click();
  await expect.element(page.getByText("Time off is not possible", { exact: true })).toBeVisible();
  // Harbor is the request's only location, so its refusal leaves nowhere else to ask for.
  expect(button("Request it where it is possible").elements()).toEqual([]);
  await page.getByRole("dialog").getByRole("button", { name: "Close" }).click();

  answers.updateScheduleAvailability = answering({ scheduleAvailability: request });
  await button("Save edit button").click();
  await expect.element(page.getByText("Time off request updated successfully.")).toBeVisible();
  const { startTimestamp, endTimestamp } = request;
  // The values seen equal the values sent, because nothing but the reason was changed.
  const seen = { seenTimes: [startTimestamp, endTimestamp], seenLocationIds: [harbor!.id] };
  const unchanged = { startTimestamp, endTimestamp, locationIds: [harbor!.id], ...seen };
  expect(sent).toMatchObject([{ id: "off", reason: "Travel by train", ...unchanged }]);
  expect(route().pathname).toBe(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.TIME_OFF_OVERVIEW);
});

// The last column lists the answers to the question about the approval. The first case cancels and
// then confirms; the second expects no question, because a manager acts for somebody else.
test.each([
  ["another day asks first, and going back leaves the form as it was", false, ["Cancel", "Save changes"]],
  ["a manager who enters it for somebody approves it by that", true, []],
])("approved time off: %s", async (_, isManager, answersToQuestion) => {
  const approved = { ...request, status: "APPROVED", isApproved: true, approvedTimestamp: atHour(-9) };
  Object.assign(answers, {
    scheduleAvailability: approved,
    allScheduleAvailabilities: listOf(approved),
    updateScheduleAvailability: answering({ scheduleAvailability: approved }),
  });
  const query = isManager ? `&proxyModeForPersonId=${ben.id}` : "";
  open(`${SCHEDULING_ROUTES.TIME_OFF_REQUEST}?tradeRequestId=off${query}`, isManager);
  const edit = async () => {
    await button("Time off request menu").click();
    await page.getByRole("menuitem", { name: "Edit" }).click();
  };
  await edit();
  // Moves the end from March 13 to March 14, which makes one day into two and so needs a new
  // decision.
  await button("Open date picker").last().click();
  await page.getByRole("button", { name: /March 14/ }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Go back" }).click();
  await expect.element(page.getByText("2 days off")).toBeVisible();
  // Cancel has to leave the changed end in place, or the second round would have nothing to ask
  // about. While the question is open, nothing may have been sent.
  for (const answer of answersToQuestion) {
    await button("Save edit button").click();
    await expect.element(page.getByText(/^The approval ends with this change/)).toBeVisible();
    expect(sent).toEqual([]);
    await page.getByRole("dialog").getByRole("button", { name: answer }).click();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  }
  // The loop ran zero times for the manager, so the save button still has to be pressed.
  if (isManager) await button("Save edit button").click();
  await expect.element(page.getByText("Time off request updated successfully.")).toBeVisible();
  expect(sent).toMatchObject([{ approvedTimestamp: atHour(-9) }]);
});

// The request runs from 9 AM to 1 PM, hours 57 to 61, and the person moves the end to 1:15 PM,
// which is 61.25. Another device then writes 59 to 68. The form must send 59 to 61.25 and name 59
// and 68 as the times it has seen.
test("who has entered one time of a request sees the other one follow what another device writes", async () => {
  const change = (start: number, end: number) => {
    const changed = { ...request, startTimestamp: atHour(start), endTimestamp: atHour(end) };
    Object.assign(answers, {
      scheduleAvailability: changed,
      allScheduleAvailabilities: listOf(changed),
    });
  };
  change(57, 61);
  await openList();
  await button("Time off request menu").click();
  await page.getByRole("menuitem", { name: "Edit" }).click();
  await button("Time chip").last().click();
  await page.getByRole("spinbutton", { name: "Time" }).getByText("01:15 PM").click();
  await button("Save").click();
  change(59, 68);
  SyncSubscriptionRegistry.askServerAgain();
  await expect.element(button("Time chip").first()).toHaveTextContent("11:00 AM");
  await button("Save edit button").click();
  await expect
    .poll(() => sent)
    .toMatchObject([
      { startTimestamp: atHour(59), endTimestamp: atHour(61.25), seenTimes: [atHour(59), atHour(68)] },
    ]);
});

// The end goes from the 18th to the 20th and back to the 19th. With the start still on the 17th
// that makes 3 days; a start moved by the second press, such as 19 to 20, would make 2.
test("another end leaves the start alone", async () => {
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await chooseDays();
  await button("Open date picker").last().click();
  for (const day of [20, 19]) await page.getByRole("button", { name: new RegExp(`March ${day}`) }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Go back" }).click();
  await expect.element(page.getByText("3 days off")).toBeVisible();
});

test("a time reads as it is sent, also after all day", async () => {
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await chooseDays();
  const setTime = async (row: 0 | 1, time: string) => {
    await button("Time chip").nth(row).click();
    await page.getByRole("spinbutton", { name: "Time" }).getByText(time).click();
    await button("Save").click();
  };
  await setTime(0, "12:15 AM");
  await setTime(1, "11:45 PM");
  await button("Time chip").first().click();
  await button("Switch to all day").click();
  // Leaving all day by a new start must show the end as the last minute of the day, not the 11:45
  // PM entered before, since all day has replaced that time.
  await setTime(0, "12:30 AM");
  await expect.element(button("Time chip").nth(1)).toHaveTextContent("11:59 PM");
});

// Days and reason are both missing at first, and the days stand higher on the page. Once they are
// chosen, the reason is the first gap. A ratio of 1 asks for the whole text to be in view.
test("on a small phone the first field that still needs something comes into view", async () => {
  await page.viewport(360, 640);
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await button("Submit request button").click();
  await expect.element(page.getByText("Select date.")).toBeInViewport({ ratio: 1 });
  await chooseDays();
  await button("Submit request button").click();
  await expect.element(page.getByText("* Required")).toBeInViewport({ ratio: 1 });
});

test("who has no line reads that, and not that the request was refused", async () => {
  open(SCHEDULING_ROUTES.TIME_OFF_REQUEST);
  await button("Quick reason response - Family").click();
  await chooseDays();
  // Rejects the way a browser's fetch does without a connection, so that no GraphQL answer exists
  // at all.
  network.answer = () => Promise.reject(new TypeError("Failed to fetch"));
  await button("Submit request button").click();
  await expect.element(page.getByText(/^There was no answer/)).toBeVisible();
});

// A bare refusal becomes the general message, while a request that changed meanwhile is explained
// in its own words. In both cases the message of success must stay away.
test.each([
  ["No", "Unable to delete time off."],
  ["This request has changed since you opened it.", "This request has changed since you opened it."],
])("a request that could not be withdrawn never reads as deleted: %s", async (reason, told) => {
  answers.cancelScheduleAvailabilityRequest = failing(reason);
  await openList();
  await button("Time off request menu").click();
  await page.getByRole("menuitem", { name: "Delete" }).click();
  await button("Delete request button").click();
  await expect.element(page.getByText(told)).toBeVisible();
  await expect.element(page.getByText("Time off request deleted successfully.")).not.toBeInTheDocument();
});

// Acting for others takes a manager and another person. In the other two cases the id in the
// address has no effect, and the request counts as the signed-in person's own.
test.each([
  ["a manager approves what they ask for somebody else", ben, true, { personId: ben.id, isApproved: true }],
  ["a manager doesn't approve what they ask for themselves", ana, true, {}],
  ["nobody else acts for others", ben, false, {}],
])("%s", async (_, person, isManager, expected) => {
  const shiftsOf: unknown[] = [];
  // Notes whose shifts are asked for and answers with nothing, so no shift warning gets in the
  // way.
  answers.allScheduleShifts = ({ filter }: { readonly filter: Fields }) =>
    void shiftsOf.push(filter.personId);
  open(`${SCHEDULING_ROUTES.TIME_OFF_REQUEST}?proxyModeForPersonId=${person.id}`, isManager);
  await button("Quick reason response - Family").click();
  await chooseDays();
  await expect.poll(() => shiftsOf.at(-1)).toBe("personId" in expected ? ben.id : ana.id);
  await expect
    .poll(() => page.getByText("Ben Adler").elements())
    .toHaveLength("personId" in expected ? 1 : 0);
  await button("Submit request button").click();
  await expect.element(page.getByText("Time off request submitted successfully.")).toBeVisible();
  const [{ personId, isApproved } = {} as Fields] = sent;
  // The undefined defaults state that neither field is sent, unless the case expects it.
  expect({ personId, isApproved }).toEqual({ personId: undefined, isApproved: undefined, ...expected });
});
