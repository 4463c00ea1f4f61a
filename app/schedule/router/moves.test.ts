/*
 * Drives `createMoves` over a history and checks where the moves end, without drawing a screen.
 * Each test starts with a place outside the schedule below the dashboard. The result is read
 * through `getOwnWay`, which cuts off what lies outside or belongs to somebody else. Moves work
 * only for the screen they were made for, so the helper makes them anew at each call.
 */
import { beforeEach, expect, test } from "vitest";
import { createHistory, type History, NO_WAY_BACK } from "../../router";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES as ROUTES } from "../paths";
import { getEntry, getOwnWay, getScreenKey } from "./entries";
import { AnimationStyle, createMoves, type Moves } from "./moves";
import { getOpenScreens } from "./openScreens";

let history: History;
let personId: string;
beforeEach(() => {
  personId = "ana";
  history = createHistory(NO_WAY_BACK);
  history.startAt("/lists");
  history.push(EXTERNAL_ROOT_PATH + ROUTES.DASHBOARD);
});

/** The moves that the present screen can make. */
const moves = (): Moves => createMoves(history, getScreenKey(history.location), () => personId);
const way = () =>
  getOwnWay(history, personId).map(({ pathname }) => pathname.replace(EXTERNAL_ROOT_PATH, ""));
const open = (path: string, state?: unknown) => moves().pushRight(path, { state });

test("to the left and upwards lead back to what is open, which gets the new state", () => {
  open(ROUTES.AVAILABILITY_TYPE, { step: 1 });
  const { key } = history.location;
  open(ROUTES.AVAILABILITY_START_DATE);
  open(ROUTES.AVAILABILITY_TIMES);
  // The type waits two places below, so this reopens it and drops both screens above it.
  moves().pushLeft(ROUTES.AVAILABILITY_TYPE, { state: { step: 2 } });
  expect(way()).toEqual([ROUTES.DASHBOARD, ROUTES.AVAILABILITY_TYPE]);
  expect(getEntry(history.location).state).toEqual({ step: 2 });
  // The entry carries the `screenKey` over, so this counts as the same screen although its state
  // is new.
  expect(getScreenKey(history.location)).toBe(key);
  // The overview isn't open below, so it takes the place of the top screen and the way stays two
  // long.
  moves().pushUp(ROUTES.TIME_OFF_OVERVIEW);
  expect(way()).toEqual([ROUTES.DASHBOARD, ROUTES.TIME_OFF_OVERVIEW]);
});

test("back leads to the screen before, or to the dashboard from one that a link has opened", () => {
  open(ROUTES.PICKUPS);
  moves().goBackLeft();
  expect(way()).toEqual([ROUTES.DASHBOARD]);
  history.startAt("/lists");
  // Pushed without an entry right above `/lists`, so the own way holds one location, and the
  // dashboard replaces it instead of coming on top.
  history.push(`${EXTERNAL_ROOT_PATH}${ROUTES.TRADE_DETAILS}/1`);
  moves().goBackUp();
  expect(way()).toEqual([ROUTES.DASHBOARD]);
  history.goBack();
  expect(history.location.pathname).toBe("/lists");
});

test("from one shift to the next there is one screen, and one step back out of it", () => {
  open(`${ROUTES.SCHEDULE_SHIFT_DETAILS}/1`);
  const { key } = history.location;
  moves().pushRight(`${ROUTES.SCHEDULE_SHIFT_DETAILS}/2`, { animationStyle: AnimationStyle.SUBTLE_SLIDE });
  expect(getScreenKey(history.location)).toBe(key);
  moves().goBackLeft();
  expect(way()).toEqual([ROUTES.DASHBOARD]);
});

test("whoever has left a screen is not led away by what it still had to do", () => {
  open(ROUTES.TIME_OFF_REQUEST);
  // Bound to the key of the request screen, which no longer matches once the dashboard is on top.
  const late = moves();
  moves().goBackLeft();
  late.goBackUp();
  late.pushUp(ROUTES.TIME_OFF_OVERVIEW);
  expect(way()).toEqual([ROUTES.DASHBOARD]);
});

test("nobody gets to what somebody else has opened", () => {
  open(ROUTES.TIME_OFF_REQUEST, { reason: "Surgery" });
  personId = "ben";
  expect(way()).toEqual([]);
  // A route without an entry has no owner, so it counts as Ben's, while Ana's route below it ends
  // his way.
  history.push(EXTERNAL_ROOT_PATH + ROUTES.CALENDAR);
  expect(way()).toEqual([ROUTES.CALENDAR]);
  moves().goBackLeft();
  expect(way()).toEqual([ROUTES.DASHBOARD]);
});

test("the frame of the tabs stays from one to the other", () => {
  const frame = { path: EXTERNAL_ROOT_PATH, component: () => null, isFrame: true };
  const pickups = { path: EXTERNAL_ROOT_PATH + ROUTES.PICKUPS, component: () => null };
  const screens = () => getOpenScreens(getOwnWay(history, personId), [pickups, frame]);
  const [{ key } = { key: "" }] = screens();
  // The calendar takes the place of the dashboard at position 0 of the screens, and so gets the
  // same frame key.
  moves().push(ROUTES.CALENDAR);
  open(ROUTES.PICKUPS);
  expect(screens()).toMatchObject([
    { key, location: { pathname: "/schedule/calendar" } },
    { route: pickups },
  ]);
  moves().goBackLeft();
  history.goBack();
  expect(screens()).toMatchObject([{ key, location: { pathname: "/schedule/dashboard" } }]);
});
