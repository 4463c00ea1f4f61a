/*
 * Drives the shift details screen in a browser against a fake network. Before each test, `answers`
 * gets fresh defaults and `sent` is emptied; a test then replaces single answers, opens a shift,
 * clicks, and checks the texts, the route or the recorded mutations. `screen` is assigned only by
 * `open`, so reading the route or dispatching to the store has to come after it. Ana is the one
 * signed in throughout.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { Routes, selectRouteLocation } from "../../../router";
import { DeviceMode, deviceAuthResponse } from "../../../state/auth/deviceAuth";
import { storeLocations } from "../../../state/auth/storedLocations";
import { connectionOf, type Fields, failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import { EXTERNAL_ROOT_PATH, getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { getScheduleRoutes } from "../routes";

driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let sent: (readonly [string, Fields])[];
let screen: TestScreen;

const cook = { id: "cook", name: "Cook" };
/**
 * Builds a resolver that notes its mutation's name and input in `sent` before it returns the fixed
 * payload. Tests can therefore check what was sent, in what order, and also that nothing was.
 */
const answering =
  (name: string, payload: object) =>
  ({ input }: { readonly input: Fields }) => {
    sent.push([name, input]);
    return payload;
  };

beforeEach(() => {
  sent = [];
  answers = {
    allScheduleShifts: connectionOf(),
    unreleaseShift: answering("unreleaseShift", { scheduleShift: { id: "10-14", isReleased: false } }),
    cancelShiftTrade: answering("cancelShiftTrade", { deletedId: "trade" }),
    rejectShiftTrade: answering("rejectShiftTrade", { scheduleShiftTrade: { id: "trade" } }),
    cancelShiftPickup: answering("cancelShiftPickup", { deletedId: "pickup" }),
  };
  // The server is built from `answers` at each request, so an entry that a test replaces after
  // this point still takes effect.
  network.answer = (request) => graphQLServer(answers)(request);
});

const button = (name: string | RegExp) => page.getByRole("button", { name });
const route = () => selectRouteLocation(screen.store.getState());

/**
 * `signIn` belongs to the screen that `drawScreen` returns, so the routes are drawn first and the
 * person comes afterwards.
 */
const open = async (path: string) => {
  await page.viewport(390, 844);
  screen = drawScreen(<Routes routes={getScheduleRoutes(false)} />, { path: EXTERNAL_ROOT_PATH + path });
  screen.signIn({ ...ana, roles: [cook] });
};
/**
 * Hours count from a midnight, so 32 to 36 is 8 AM to noon on the second day. `fields` is spread
 * last and can override the role. It writes `answers.scheduleShift` itself, so a test has to pass
 * its changes as `fields` instead of setting that answer beforehand.
 */
const openShift = (fields: object) => {
  answers.scheduleShift = shiftAt(32, 36, { role: cook, ...fields });
  return open(`${SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS}/family`);
};

const pending = { id: "pickup", status: "PENDING_APPROVAL", requestedShiftOwner: ana };
/**
 * `owner` is the one who asked for the trade and `coworker` the one who was asked, whichever of
 * them has the shift on the screen.
 */
const trade = (owner: object, coworker: object) => ({
  id: "trade",
  status: "PENDING_ACCEPTANCE",
  tradeAccepted: false,
  originalShiftOwner: owner,
  requestedShiftOwner: coworker,
});

// The three trade rows differ in who asked. When Ana did, `cancelShiftTrade` goes out, whether the
// shift shown is hers or Ben's. When Ben did, the same button and the same texts lead to
// `rejectShiftTrade`.
test.each([
  ["Cancel drop", { person: ana, isReleased: true }, "Drop request canceled", "unreleaseShift"],
  [
    "Cancel pickup",
    { person: ben, isReleased: true, pickUpRequests: [pending] },
    "Shift pickup request canceled",
    "cancelShiftPickup",
  ],
  [
    "Cancel trade",
    { person: ana, swapRequest: trade(ana, ben) },
    "Trade request canceled",
    "cancelShiftTrade",
  ],
  [
    "Cancel trade",
    { person: ben, swapRequest: trade(ana, ben) },
    "Trade request canceled",
    "cancelShiftTrade",
  ],
  [
    "Cancel trade",
    { person: ana, swapRequest: trade(ben, ana) },
    "Trade request canceled",
    "rejectShiftTrade",
  ],
])("'%s' is asked once more, and sent", async (name, fields, done, mutation) => {
  await openShift(fields);
  await button(name).click();
  const dialog = page.getByRole("dialog", { name: "Just to confirm..." });
  // Declining comes first, to show that neither opening the question nor closing it sends
  // anything. The second round then has to open a new question.
  await dialog.getByRole("button", { name: "Don't cancel" }).click();
  expect(sent).toEqual([]);
  await button(name).click();
  // The search stays within the dialog because its submit button has the same name as the button
  // on the page that opened it.
  await dialog.getByRole("button", { name }).click();
  await expect.element(page.getByText(done)).toBeVisible();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent.map(([sentTo]) => sentTo)).toEqual([mutation]);
});

test("a request that the server refuses to take back never reads as canceled", async () => {
  answers.unreleaseShift = failing("Somebody has taken it.");
  await openShift({ person: ana, isReleased: true });
  await button("Cancel drop").click();
  await page.getByRole("dialog").getByRole("button", { name: "Cancel drop" }).click();
  await expect.element(page.getByText("Somebody has taken it.")).toBeVisible();
  await expect.element(page.getByText("Drop request canceled")).not.toBeInTheDocument();
  // The button is still offered because the shift remains released, so the person can try again.
  await expect.element(button("Cancel drop")).toBeVisible();
});

test("one's own shift can be dropped or traded, and a coworker's asked for", async () => {
  await openShift({ person: ana });
  await button("Shift details action menu button").click();
  expect(await findFlaws(screen.place)).toEqual([]);
  await page.getByRole("menuitem", { name: "Drop shift" }).click();
  expect(route().pathname).toContain(`${SCHEDULING_ROUTES.REQUEST_SHIFT}/`);
  // The address was opened with `family`, but the search holds `family of 32-36` (`%20` is a
  // space), so this id comes from the answered shift and not from the path.
  expect(route().search).toContain("myShiftId=family%20of%2032-36");
});

const storedAs = (locationId: string) => {
  const company = { companyId: "alder", companyName: "Alder & Salt" };
  return { locationId, locationName: "Old Mill", deviceId: "dev", deviceKey: "key", ...company };
};
// A shared device suggests changing locations even with nothing stored. An employee's device does
// so only in the row where `mill` is among its stored locations; with none stored, it tells the
// person to log in on a device there.
test.each([
  [DeviceMode.Shared, [], "You will need to change locations in order to pick it up."],
  [DeviceMode.Employee, [], "Log in on a device there in order to pick it up."],
  [DeviceMode.Employee, ["mill"], "You will need to change locations in order to pick it up."],
])(
  "whoever wants a shift of another location reads what they can do, on a device in mode %s with %j",
  async (deviceMode, others, way) => {
    // The shift's location carries a global id made from `mill`, while the stored location has the
    // bare `mill`: one place in two forms.
    const location = { id: toGlobalId("Location", "mill"), name: "Old Mill" };
    await openShift({ person: ben, isReleased: true, location });
    screen.store.dispatch(deviceAuthResponse({ deviceMode }));
    screen.store.dispatch(storeLocations(others.map(storedAs)));
    await button("Pick up shift").click();
    await expect.element(page.getByText(`This shift is in Old Mill. ${way}`)).toBeVisible();
  },
);

// The shift has nobody assigned in any row. The first two rows differ only in `isSchedulingAdmin`;
// the third keeps the manager but moves the shift to hours 1 to 5, where the alert icon gives way
// to the chevron.
test.each([
  ["a manager sees", 32, true, "no-assignee-alert-icon"],
  ["others don't see", 32, false, "chevron-right-icon"],
  ["nobody sees afterwards", 1, true, "chevron-right-icon"],
])("that a shift lacks somebody, %s", async (_who, start, isSchedulingAdmin, icon) => {
  answers.scheduleShift = shiftAt(start, start + 4, { role: cook, person: null });
  await open(`${SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS}/family`);
  // `open` has already signed Ana in with the plain role. This second sign-in gives her the same
  // role with the admin flag of the row.
  screen.signIn({ ...ana, roles: [{ ...cook, isSchedulingAdmin }] });
  await expect.element(page.getByTestId(icon)).toBeVisible();
});

// The second shift starts 48 hours after the first (80 - 32), which turns Thursday the 12th into
// Saturday the 14th. With only two shifts, each end of the list disables one button. The final
// path check shows that moving on keeps the schedule's own details route.
test("from a shift one gets to the next of one's schedule, and stays in it", async () => {
  answers.allScheduleEvents = connectionOf(
    { id: "1", scheduleShift: shiftAt(32, 36, { person: ana }) },
    { id: "2", scheduleShift: shiftAt(80, 84, { person: ana }) },
  );
  answers.allScheduleDays = connectionOf();
  await open(`${SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS}/family of 32-36`);
  await expect.element(page.getByText("Thursday, Mar 12, 2026")).toBeVisible();
  await expect.element(button("Previous Button")).toBeDisabled();
  await button("Next Button").click();
  await expect.element(page.getByText("Saturday, Mar 14, 2026")).toBeVisible();
  await expect.element(button("Next Button")).toBeDisabled();
  expect(route().pathname).toBe(
    EXTERNAL_ROOT_PATH + getRecordPath(SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS, "family of 80-84"),
  );
});

test("names whoever works at the same place for a part of the shift, each once", async () => {
  const here = { id: "here", name: "Harborside" };
  const asked: Fields[] = [];
  const of = (firstName: string) => ({
    location: here,
    person: { id: firstName, firstName, lastName: "Lee" },
  });
  // Against the open shift, 32 to 36, both of Cleo's shifts overlap, so she must be listed once,
  // with the earlier one: 30 to 34, or 6 to 10 AM. The others must not add a name: Ana is the
  // viewer, Ben has the open shift, one shift has nobody, and Dora works elsewhere.
  const shifts = connectionOf(
    shiftAt(30, 34, of("Cleo")),
    shiftAt(35, 40, of("Cleo")),
    shiftAt(32, 37, { location: here, person: ana }),
    shiftAt(32, 38, { location: here, person: ben }),
    shiftAt(32, 39, { location: here, person: null }),
    shiftAt(32, 40, { ...of("Dora"), location: { id: "elsewhere" } }),
  );
  // The comma expression notes the filter and then answers with the same shifts whatever was
  // asked, so leaving people out is up to the screen.
  answers.allScheduleShifts = ({ filter }: { readonly filter: Fields }) => (asked.push(filter), shifts);
  await openShift({ person: ben, location: here });
  await expect.element(page.getByText("Shift coworkers")).toBeVisible();
  expect(page.getByText(/ Lee$/).all()).toHaveLength(1);
  await expect.element(page.getByText("6:00 AM – 10:00 AM")).toBeVisible();
  // Starting before 36 and ending after 32 is what makes a shift overlap the open one. The array
  // has one entry, so a second query would fail the test too.
  expect(asked).toEqual([
    expect.objectContaining({
      startingBeforeTimestamp: atHour(36),
      endingAfterTimestamp: atHour(32),
      includeUnpublished: false,
    }),
  ]);
});
