/*
 * Formats raw shifts as "ana" sees them and checks the two statuses that come out: `widgetStatus`
 * tells how the shift stands, `cardStatus` what the card shows of it. Each case passes its own
 * allowed statuses, which are laid over the defaults, so an empty object means the defaults alone.
 * Further tests cover a viewer who isn't signed in and the names on a card.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { shiftAt } from "../../testing/shifts";
import { ShiftStatus } from "../enums";
import type { AllowedShiftStatus, ScheduleShift } from "./records";
import { rawToFormattedShift } from "./shifts";
import { allowAllShiftStatus } from "./shiftStatus";

// The cases need a current time after hour 9 and no later than hour 10: a shift from 1 to 9 must
// have ended while one from 1 to 10 still runs.
driveClock();

const ana = { id: "ana", firstName: "Ana" };
const ben = { id: "ben", firstName: "Ben" };
const cleo = { id: "cleo", firstName: "Cleo" };

/**
 * Names no person, and the cases rely on it being ana's.
 */
const mine = shiftAt(12, 16);
const bens = shiftAt(12, 16, { person: ben });

const askedBy = (person: typeof ana, status = "PENDING_APPROVAL" as const) => ({
  id: person.id,
  status,
  requestedShiftOwner: person,
});
/**
 * A refused request is no longer pending, so a dropped shift that has only this one is back at
 * `DropRequest`.
 */
const denied = { id: "old", status: "DENIED" as const, requestedShiftOwner: ana };
/**
 * The three trades differ in ana's part: she offers, she is asked, or she has no part in it. In
 * the last case the shift stays `Scheduled`.
 */
const iOffer = { id: "trade", originalShiftOwner: ana, requestedShiftOwner: ben };
const benOffers = { id: "trade", originalShiftOwner: ben, requestedShiftOwner: ana };
const ofOthers = { id: "trade", originalShiftOwner: ben, requestedShiftOwner: cleo };

const { Scheduled, Finished, Mine, Disabled, TradeRequest, TradePending, GhostTrade } = ShiftStatus;
const { AvailablePickup, PickupPending, DropRequest, DropPending } = ShiftStatus;
const allowing = (...statuses: readonly ShiftStatus[]): AllowedShiftStatus =>
  Object.fromEntries(statuses.map((status) => [status, true]));
const drops = allowing(DropRequest, DropPending);
const trades = allowing(TradeRequest, TradePending);
/**
 * `Disabled` turns every status but `Scheduled` into `Disabled`, and `DisabledMine` does so for
 * all of ana's own shifts. `TradeRequest` matters although it never shows here: without it, a
 * coworker's shift in a trade with ana would count as `Scheduled` and stay free.
 */
const drawer = allowing(Disabled, ShiftStatus.DisabledMine, TradeRequest);

// The fifth value is needed only where the two statuses differ. A dropped shift of ana's with `{}`
// gets `DropRequest`, which the defaults don't allow, so the card falls back to `Scheduled` while
// the widget keeps `DropRequest`. An ended shift is `Finished` even if it was given away, because
// the end is checked first.
test.each<[string, ScheduleShift, AllowedShiftStatus, ShiftStatus, ShiftStatus?]>([
  ["a coworker's shift", bens, {}, Scheduled],
  ["one's own", mine, {}, Scheduled],
  ["one's own, told apart", mine, allowing(Mine), Mine, Scheduled],
  ["one that has ended", shiftAt(1, 9), allowing(Mine), Finished],
  ["one that runs", shiftAt(1, 10), {}, Scheduled],
  ["one that was given away and has ended", shiftAt(1, 9, { isReleased: true }), drops, Finished],

  ["a dropped one of one's own", { ...mine, isReleased: true }, drops, DropRequest],
  [
    "which somebody has asked for",
    { ...mine, isReleased: true, pickUpRequests: [askedBy(ben)] },
    drops,
    DropPending,
  ],
  [
    "which a manager has refused",
    { ...mine, isReleased: true, pickUpRequests: [denied] },
    drops,
    DropRequest,
  ],
  ["which the card may not tell", { ...mine, isReleased: true }, {}, Scheduled, DropRequest],

  ["an open one", shiftAt(12, 16, { person: null }), {}, AvailablePickup],
  ["a coworker's dropped one", { ...bens, isReleased: true }, {}, AvailablePickup],
  [
    "which the person has asked for",
    { ...bens, isReleased: true, pickUpRequests: [askedBy(ana)] },
    {},
    PickupPending,
  ],
  [
    "which somebody else has asked for",
    { ...bens, isReleased: true, pickUpRequests: [askedBy(cleo)] },
    {},
    AvailablePickup,
  ],
  [
    "for which the person was refused and somebody else waits",
    { ...bens, isReleased: true, pickUpRequests: [denied, askedBy(cleo)] },
    {},
    PickupPending,
  ],
  [
    "an open one that nobody gave away",
    shiftAt(12, 16, { person: null, pickUpRequests: [askedBy(ana)] }),
    {},
    AvailablePickup,
  ],
  [
    "one that may not show as open",
    { ...bens, isReleased: true },
    { availablePickup: false },
    Scheduled,
    AvailablePickup,
  ],

  ["one's own, offered", { ...mine, swapRequest: iOffer }, trades, TradePending],
  ["one's own, asked for", { ...mine, swapRequest: benOffers }, trades, TradeRequest],
  [
    "one's own, asked for and agreed",
    { ...mine, swapRequest: { ...benOffers, tradeAccepted: true } },
    trades,
    TradePending,
  ],
  ["what one would get", { ...bens, swapRequest: iOffer }, allowing(GhostTrade), GhostTrade],
  ["what one would get, where requests show", { ...bens, swapRequest: iOffer }, trades, TradeRequest],
  ["what one would get, elsewhere", { ...bens, swapRequest: iOffer }, {}, Scheduled],
  ["a trade of others", { ...bens, swapRequest: ofOthers }, trades, Scheduled],

  ["a free one in the drawer", bens, drawer, Scheduled],
  ["one's own there", mine, drawer, Disabled],
  ["a dropped one there", { ...bens, isReleased: true }, drawer, Disabled],
  ["one that has ended there", shiftAt(1, 9, { person: ben }), drawer, Disabled],
  ["one's own where all is allowed", mine, allowAllShiftStatus, Disabled],
])("%s", (_name, shift, allowed, cardStatus, widgetStatus = cardStatus) => {
  expect(rawToFormattedShift(shift, "ana", allowed)).toMatchObject({ cardStatus, widgetStatus });
});

test("an open shift is nobody's when nobody is signed in", () => {
  // Neither the shift nor the viewer has an id here. If two missing ids counted as equal, the
  // shift would pass for the viewer's own and, with `mine` allowed, the card would show `Mine`.
  const open = shiftAt(12, 16, { person: null, isReleased: true, pickUpRequests: [{ id: "x" }] });
  expect(rawToFormattedShift(open, undefined, { ...drops, mine: true }).cardStatus).toBe(AvailablePickup);
});

test("a card names its stations, and whoever the shift is traded with", () => {
  // The station without a name must drop out instead of leaving a gap in the list.
  const fields = { stations: [{ name: "Grill" }, { name: null }, { name: "Bar" }], isVolume: true };
  const shift = rawToFormattedShift({ ...mine, ...fields, swapRequest: iOffer }, "ana");
  expect(shift).toMatchObject({
    stations: ["Grill", "Bar"],
    endTimeEstimated: true,
    coworkerFirstName: "Ben",
  });
  // Ben is the coworker on either side of the trade: above he is the one asked, here the one who
  // offers.
  expect(rawToFormattedShift({ ...mine, swapRequest: benOffers }, "ana").coworkerFirstName).toBe("Ben");
});
