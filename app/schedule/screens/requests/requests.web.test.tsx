/*
 * Runs the request screens in a browser against a fake server, from the press of a button to the
 * input of the mutation that goes out. Each test arranges its answers, opens a route as some
 * person and then acts on what the screen shows. Mutations are recorded in the shared list of sent
 * inputs, unless a test swaps one for a failing answer. Swapping answers midway stands for other
 * people who act on the server in the meantime. Tests share the variables below, so the setup
 * before each one has to renew them.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { SyncSubscriptionRegistry } from "../../../graphql/client/SyncSubscriptionRegistry";
import { Routes, selectRouteLocation } from "../../../router";
import { deviceAuthResponse } from "../../../state/auth/deviceAuth";
import { failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { shiftAt } from "../../../testing/shifts";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../../paths";
import { getScheduleRoutes } from "../routes";

driveClock();
const network = fakeNetwork();
/**
 * Maps the names of fields and mutations to values, or to functions that get the arguments. Tests
 * change it while a screen is open.
 */
let answers: Record<string, unknown>;
let sent: (readonly [string, Fields])[];
let screen: TestScreen;

const location = { id: toGlobalId("Location", "here"), name: "Harborside" };
/**
 * Counted in hours from the start of today, so 32 to 40 is tomorrow from 8:00 AM, an 8 hour shift.
 * Ben's runs from 56 to 60, which is 4 hours on the day after.
 */
const own = shiftAt(32, 40, { person: ana, location });
const bens = shiftAt(56, 60, { person: ben });
/**
 * Keyed by parent id, since that is how the request screens ask for a shift; an unknown id finds
 * nothing.
 */
const shifts = { [own.parentId!]: own, [bens.parentId!]: bens };
/**
 * Ben is the asker and offers his own shift, and Ana is the one who has to answer. Tests spread
 * this object and change the status.
 */
const trade = {
  id: "trade",
  type: "SWAP",
  status: "PENDING_ACCEPTANCE",
  requestedReason: "Concert",
  originalShiftOwner: ben,
  requestedShiftOwner: ana,
  scheduleShift: bens,
  requestedShift: own,
};
/**
 * Builds a mutation that notes its name and input before it answers. A failing answer put in its
 * place notes nothing, so refused attempts don't show up in the list.
 */
const hearing =
  (name: string, payload: object = {}) =>
  ({ input }: { readonly input: Fields }) => {
    sent.push([name, input]);
    return payload;
  };

beforeEach(async () => {
  sent = [];
  answers = {
    scheduleShift: ({ parentId }: { readonly parentId: string }) => shifts[parentId],
    scheduleShiftTrade: trade,
    settings: { maxScheduleHours: 40 },
  };
  const mutations = [
    "releaseShift",
    "tradeShift",
    "pickupShift",
    "acceptShiftTrade",
    "rejectShiftTrade",
    "cancelShiftTrade",
    "approveShiftTrade",
    "denyShiftTrade",
    "approveShiftPickup",
    "denyShiftPickup",
  ];
  // All of them are recorded, not just the one that a test expects, so a call to the wrong
  // mutation shows up too.
  for (const name of mutations) answers[name] = hearing(name);
  // The answers are looked up at each request, so one that a test swaps counts from the next
  // request on.
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(390, 844);
});

const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const pathname = () => selectRouteLocation(screen.store.getState()).pathname;
/**
 * Polls, because the screen leaves only after the answer to the mutation has arrived.
 */
const hasLeft = () => expect.poll(pathname).toBe(EXTERNAL_ROOT_PATH + SCHEDULING_ROUTES.DASHBOARD);

/**
 * The manager flag picks the routes and also makes the person a company admin, so both have to
 * agree. The screen is drawn first and the sign-in follows, since it needs the store of that
 * screen.
 */
const open = (path: string, { person = ana, isManager = false } = {}) => {
  screen = drawScreen(<Routes routes={getScheduleRoutes(isManager)} />, { path: EXTERNAL_ROOT_PATH + path });
  screen.store.dispatch(deviceAuthResponse({ locationId: "here" }));
  screen.signIn({ ...person, isCompanyAdmin: isManager });
};
const openRequest = (type: string) => {
  // The type of request is part of the path, while both shifts travel in the query string,
  // whatever the type.
  const query = new URLSearchParams({ myShiftId: own.parentId!, coworkerShiftId: bens.parentId! });
  open(`${SCHEDULING_ROUTES.REQUEST_SHIFT}/${type}?${query}`);
};

test("a trade that lacks something is not sent, and one that was refused is never told as sent", async () => {
  // These lists feed the dialog in which a shift is chosen again later in the test.
  answers.allScheduleEvents = { edges: [{ node: { scheduleShift: own }, cursor: "" }] };
  answers.allScheduleDays = { edges: [] };
  // The recording mutation is set aside here, so that it can return once the refusal has been
  // seen.
  const { tradeShift } = answers;
  answers.tradeShift = failing("There is another request for one of the shifts.");
  openRequest("TRADE");
  // Ana would give 8 hours and get 4.
  await expect.element(page.getByText("You work 4 hours less")).toBeVisible();
  await page.getByRole("button", { name: /Tomorrow/ }).click();
  await button("Remove from request").click();
  // Neither a reason nor the removed shift is there, so both complaints are expected at once.
  await button("Submit request").click();
  for (const text of ["* Required", "A shift is missing here."])
    await expect.element(page.getByText(text)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  await page.getByRole("textbox", { name: "Reason input" }).fill("Concert");
  // Now the reason is there but the shift still isn't, so this press must not send anything
  // either.
  await button("Submit request").click();
  await button("Area to select a shift").click();
  await page
    .getByRole("dialog")
    .getByRole("button", { name: /8:00 AM/ })
    .click();
  await button("Submit request").click();
  await expect.element(page.getByText("There is another request for one of the shifts.")).toBeVisible();
  // The refusal has been on show before this line, so a message of success would have had its
  // chance to appear.
  expect(page.getByText("Trade request submitted.").elements()).toEqual([]);

  answers.tradeShift = tradeShift;
  await button("Submit request").click();
  await expect.element(page.getByText("Trade request submitted.")).toBeVisible();
  await hasLeft();
  const families = { scheduleShiftParentId: own.parentId, requestedShiftParentId: bens.parentId };
  const seenTimes = [own, bens].flatMap((shift) => [shift.startTimestamp, shift.endTimestamp]);
  // One entry proves that the incomplete attempts sent nothing, as matching an array also compares
  // its length. The times come as start and end of Ana's shift, then of Ben's, because Ana is the
  // asker here.
  expect(sent).toMatchObject([["tradeShift", { ...families, seenTimes, requestedReason: "Concert" }]]);
});

test("a drop names the shift and the reason", async () => {
  openRequest("DROP");
  await page.getByRole("textbox", { name: "Reason input" }).fill("Exam");
  await button("Submit request").click();
  await expect.element(page.getByText("Drop request submitted.")).toBeVisible();
  // A drop names the shift by its own id, while a trade and a pickup use the parent id.
  expect(sent).toMatchObject([["releaseShift", { id: own.id, requestedReason: "Exam" }]]);
});

test("a pickup needs nothing but a shift that is there", async () => {
  openRequest("PICKUP");
  await button("Submit request").click();
  await expect.element(page.getByText("Pickup request submitted.")).toBeVisible();
  expect(sent).toMatchObject([["pickupShift", { scheduleShiftParentId: bens.parentId }]]);
  screen.close();
  // The second half opens the same screen for a shift that the server no longer has; the first
  // screen is closed before that.
  answers.scheduleShift = null;
  openRequest("PICKUP");
  await expect.element(page.getByText("This shift is not there any more.")).toBeVisible();
  expect(button("Submit request").elements()).toEqual([]);
});

// The coworker withdraws an earlier yes with the rejecting mutation, while the asker uses the
// canceling one. The message says "canceled" in both cases.
test.each([
  ["the coworker accepts", ana, "PENDING_ACCEPTANCE", "Accept", "acceptShiftTrade", "accepted"],
  ["the coworker rejects", ana, "PENDING_ACCEPTANCE", "Reject", "rejectShiftTrade", "rejected"],
  ["the coworker takes a yes back", ana, "PENDING_APPROVAL", "Cancel trade", "rejectShiftTrade", "canceled"],
  ["the asker withdraws", ben, "PENDING_ACCEPTANCE", "Cancel trade", "cancelShiftTrade", "canceled"],
])("of a trade %s", async (_, person, status, name, mutation, word) => {
  answers.scheduleShiftTrade = { ...trade, status };
  const carriedOut = answers[mutation];
  answers[mutation] = failing("You can no longer do that.");
  open(`${SCHEDULING_ROUTES.TRADE_DETAILS}/trade`, { person });
  const answerTrade = async () => {
    await button(name).click();
    const dialog = page.getByRole("dialog");
    // Taking back asks first, and the dialog's button has the same name as the one behind it, so
    // the search is limited to the dialog. Accept and Reject act at once.
    if (word === "canceled") await dialog.getByRole("button", { name: "Cancel trade" }).click();
  };
  await answerTrade();
  await expect.element(page.getByText("You can no longer do that.")).toBeVisible();
  expect(page.getByText(`Trade request ${word}`).elements()).toEqual([]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  answers[mutation] = carriedOut;
  await answerTrade();
  await expect.element(page.getByText(`Trade request ${word}`)).toBeVisible();
  await hasLeft();
  // The first attempt met the failing answer, which isn't recorded, so a single entry stands for
  // the second one.
  expect(sent).toHaveLength(1);
});

test("a trade that was canceled since it was opened says so", async () => {
  answers.scheduleShiftTrade = { ...trade, status: "PENDING_ACCEPTANCE" };
  open(`${SCHEDULING_ROUTES.TRADE_DETAILS}/trade`, { person: ana });
  await expect.element(button("Accept")).toBeVisible();
  // The trade changes on the server while the screen still offers Accept. After the refusal the
  // screen has to show the new status and drop both answers.
  answers.scheduleShiftTrade = { ...trade, status: "CANCELED" };
  answers.acceptShiftTrade = failing("You can no longer accept this trade.");
  await button("Accept").click();
  await expect.element(page.getByText("Canceled", { exact: true })).toBeVisible();
  for (const name of ["Accept", "Reject"]) expect(button(name).elements()).toEqual([]);
});

test("after a trade each has the other's shift, and nothing is left to answer", async () => {
  // After approval the shifts have changed hands, so the asker's original shift now belongs to
  // Ana.
  answers.scheduleShiftTrade = {
    ...trade,
    status: "APPROVED",
    scheduleShift: { ...bens, person: ana },
    requestedShift: { ...own, person: ben },
  };
  open(`${SCHEDULING_ROUTES.TRADE_DETAILS}/trade`, { person: ana });
  await expect.element(page.getByText("Approved", { exact: true })).toBeVisible();
  // Ana reads Ben's former 4 hour shift as her own, and her former 8 hour shift as his.
  expect(screen.place.textContent).toMatch(/Your shift.*4 hour shift.*Ben's shift.*8 hour shift/);
  expect(page.getByText(/still expected to work|You work/).elements()).toEqual([]);
  // What remains is the button that closes the view.
  expect(page.getByRole("button").elements()).toHaveLength(1);
});

const openSwap = () => open(`${SCHEDULING_ROUTES.MANAGE_SWAP}/trade`, { isManager: true });

test("a manager reads what a trade makes of the hours, and of two managers the first is heard", async () => {
  // Both people get figures for the same week, so they land in one group with two cards. The start
  // of a shift serves as the week's key, which just has to be equal for both.
  const week = (hours: number) => [{ weekStartTimestamp: own.startTimestamp, hours }];
  const swap = {
    ...trade,
    status: "PENDING_APPROVAL",
    requestedShiftOwnerCurrentHoursByWeek: week(36),
    requestedShiftOwnerProjectedHoursByWeek: week(44),
    originalShiftOwnerCurrentHoursByWeek: week(20),
    originalShiftOwnerProjectedHoursByWeek: week(12),
  };
  // Read through a function, so assigning a new trade below changes what the server says from then
  // on.
  let current: Fields = swap;
  answers.scheduleShiftTrade = () => current;
  answers.denyShiftTrade = failing("Maria has already approved this request.");
  openSwap();
  const cardOf = (name: string) => page.getByRole("group", { name: `${name}'s summary card` });
  // Ana goes from 36 to 44, a gain of 8 that passes the limit of 40. Ben goes from 20 to 12 and
  // gets no warning.
  for (const text of ["+8 hrs", "44 projected", "(Exceeds weekly limit)"])
    await expect.element(cardOf("Ana R.").getByText(text)).toBeVisible();
  // The whole text is compared, with the avatar's initials between name and hours, so a stray
  // warning would fail the test.
  await expect.element(cardOf("Ben A.")).toHaveTextContent("Ben A.BA-8 hrs12 projected");
  expect(screen.place.textContent).toMatch(/Ben Adler.*4 hour shift.*Ana Ruiz.*8 hour shift/);
  expect(await findFlaws(screen.place)).toEqual([]);

  // Another manager's approval arrives before this manager denies. The denial must be refused, and
  // the screen must then name who approved.
  current = { ...swap, status: "APPROVED", approver: { id: "maria", firstName: "Maria" } };
  await button("Deny button").click();
  await button("Save").click();
  await expect.element(page.getByText("Maria has already approved this request.")).toBeVisible();
  await expect.element(page.getByText("Approved by Maria")).toBeVisible();
  // The shifts have changed sides compared with the check above, although the new answer differs
  // only in status and approver.
  expect(screen.place.textContent).toMatch(/Ben Adler.*8 hour shift.*Ana Ruiz.*4 hour shift/);
  for (const name of ["Approve button", "Try again"]) expect(button(name).elements()).toEqual([]);
  await button("Close request details view").click();
  // The refusal is gone once the view is closed, so it doesn't follow the manager to the next
  // screen.
  await expect.element(page.getByText("Maria has already approved this request.")).not.toBeInTheDocument();
});

test("a manager reads why there is nothing to decide", async () => {
  // A canceled trade leaves no decision, so the screen has to say why instead of offering buttons.
  answers.scheduleShiftTrade = { ...trade, status: "CANCELED" };
  openSwap();
  await expect.element(page.getByText("This request was withdrawn.")).toBeVisible();
  expect(button("Approve button").elements()).toEqual([]);
});

test("a trade is denied with a reason, and the manager is back where they came from", async () => {
  answers.scheduleShiftTrade = { ...trade, status: "PENDING_APPROVAL" };
  openSwap();
  await button("Deny button").click();
  await page.getByRole("textbox").fill("Too many hours");
  await button("Save").click();
  await hasLeft();
  // The asker's shift comes first, and here that is Ben's, so the order is the reverse of the
  // trade that Ana sends above.
  const seenTimes = [bens, own].flatMap((shift) => [shift.startTimestamp, shift.endTimestamp]);
  expect(sent).toMatchObject([["denyShiftTrade", { id: "trade", reason: "Too many hours", seenTimes }]]);
});

test("of those who want a shift one is chosen, or some are denied", async () => {
  const cleo = { id: "cleo", firstName: "Cleo", lastName: "Park" };
  // Ana is the signed-in manager and also wants the shift, which makes the third request her own.
  const requests = [cleo, { ...cleo, id: "dan", firstName: "Dan" }, ana].map((person) => ({
    id: `of ${person.firstName}`,
    status: "PENDING_APPROVAL",
    originalShiftOwner: ben,
    requestedShiftOwner: person,
  }));
  answers.scheduleShift = { ...bens, pickUpRequests: requests };
  const { denyShiftPickup } = answers;
  open(`${SCHEDULING_ROUTES.MANAGE_PICKUP}/${bens.parentId}`, { isManager: true });

  // Another manager has to decide on her own request.
  await expect.element(page.getByRole("radio", { name: "Choose Ana Ruiz" })).toBeDisabled();
  await page.getByRole("radio", { name: "Choose Cleo Park" }).click();
  await expect.element(button("Approve button")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Deny Cleo Park").click();
  await button("Deny Dan Park").click();
  // With Cleo and Dan marked for denial just Ana's own request is left, and she can't approve that
  // one.
  await expect.element(button("Approve button")).not.toBeInTheDocument();

  answers.denyShiftPickup = ({ input }: { readonly input: Fields }) => {
    if (input.id === "of Dan") throw new Error("Maria has already approved this request.");
    return {};
  };
  await button("Deny button").click();
  const reason = page.getByRole("textbox", { name: "Add reason for denying" });
  await reason.fill("Cleo, you have too many hours");
  await button("Save").click();
  await expect.element(page.getByText("Maria has already approved this request.")).toBeVisible();
  // Dan's mark has to survive the failure, so that the manager can try again without starting
  // over.
  await expect.element(button("Deny Dan Park")).toHaveAttribute("aria-pressed", "true");

  answers.denyShiftPickup = denyShiftPickup;
  // What was written to some people isn't meant for others.
  for (const _ of ["unmarked", "marked"]) await button("Deny Dan Park").click();
  // The dialog is opened for a changed set of marks, so the earlier reason must be gone.
  await button("Deny button").click();
  await expect.element(reason).toHaveValue("");
  await button("Save").click();
  await expect.element(page.getByText("Denied", { exact: true })).toBeVisible();
  await hasLeft();
  const seenTimes = [bens.startTimestamp, bens.endTimestamp];
  // Both denials are from the second save. Cleo's goes out again too, because the server's answer
  // still lists her request as pending.
  expect(sent.map(([, input]) => input)).toMatchObject([
    { id: "of Cleo", seenTimes },
    { id: "of Dan", seenTimes },
  ]);
});

test("who denies somebody that has got the shift meanwhile never reads that it worked", async () => {
  const request = {
    id: "of Ana",
    status: "PENDING_APPROVAL",
    originalShiftOwner: ben,
    requestedShiftOwner: ana,
  };
  answers.scheduleShift = { ...bens, pickUpRequests: [request] };
  open(`${SCHEDULING_ROUTES.MANAGE_PICKUP}/${bens.parentId}`, { person: ben, isManager: true });
  await button("Deny Ana Ruiz").click();
  await button("Deny button").click();
  await page.getByRole("textbox").fill("Too many hours");
  // The approval has to be in place before the server is asked again, or the screen would just
  // fetch the old status.
  answers.scheduleShift = { ...bens, pickUpRequests: [{ ...request, status: "APPROVED" }] };
  answers.denyShiftPickup = failing("Maria has already approved this request.");
  SyncSubscriptionRegistry.askServerAgain();
  // Waiting for this text makes sure that the new status has reached the screen while the dialog
  // is still open. Saving then has to report the refusal, even though no request is pending any
  // more.
  await expect.poll(() => screen.place.textContent).toContain("Nobody is waiting for a decision.");
  await button("Save").click();
  await expect.element(page.getByText("Maria has already approved this request.")).toBeVisible();
});
