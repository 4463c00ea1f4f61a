/*
 * Checks the words on the schedule's cards, mostly through the text of the whole page. The tests
 * draw into one shared root, so a new card replaces the one before it, and an assertion on the
 * page's text concerns the latest card. Since drawing may finish later than the call, they wait or
 * poll for the result, and flush the drawing first where an empty page could pass for the right
 * answer.
 */
import { flushSync } from "react-dom";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { driveClock } from "../../testing/clock";
import { emptyPlace } from "../../testing/place";
import { atHour, shiftAt } from "../../testing/shifts";
import { ShiftStatus } from "../enums";
import { rawToFormattedShift } from "../model/shifts";
import { MultiUserAvatar } from "./MultiUserAvatar";
import { PersonCard } from "./PersonCard";
import { RelativeDateCard } from "./RelativeDateCard";
import { RequestPersonDetailsCard } from "./RequestPersonDetailsCard";
import { ShiftSummaryCard } from "./ShiftSummaryCard";
import { StatusCard } from "./StatusCard";

driveClock();
const root = emptyPlace();
/**
 * textContent joins neighbouring elements without a space, which is why expected texts run
 * together, as in "ARAna Ruiz2".
 */
const text = () => document.body.textContent?.trim();

const ben = { id: "ben", firstName: "Ben" };
/**
 * Three stages of a trade. In trade, Ben owns the original shift and nobody has answered; in
 * offered, the original shift is Ana's and Ben is the one asked; agreed is the first one after it
 * was accepted.
 */
const trade = { id: "trade", originalShiftOwner: ben };
const offered = { id: "trade", originalShiftOwner: { id: "ana" }, requestedShiftOwner: ben };
const agreed = { ...trade, tradeAccepted: true };

// TradePending and GhostTrade come more than once because the status alone doesn't settle their
// words: they also depend on who was asked and on whether the trade was accepted.
test.each([
  [ShiftStatus.Mine, {}, "Your shift"],
  [ShiftStatus.Finished, {}, "Finished"],
  [ShiftStatus.Disabled, {}, "Can't be chosen"],
  [ShiftStatus.AvailablePickup, {}, "You can pick it up"],
  [ShiftStatus.PickupPending, {}, "Requested. Yours once a manager agrees"],
  [ShiftStatus.DropRequest, {}, "Dropped. Yours until somebody takes it"],
  [ShiftStatus.DropPending, {}, "Dropped. Yours until a manager decides"],
  [ShiftStatus.TradeRequest, { swapRequest: trade }, "Ben wants to trade. Answer needed"],
  [ShiftStatus.TradePending, { swapRequest: trade }, "Trade with Ben: no answer yet"],
  [ShiftStatus.TradePending, { swapRequest: agreed }, "Trade with Ben: waiting on manager"],
  [ShiftStatus.GhostTrade, { person: ben, swapRequest: offered }, "Yours if Ben and a manager agree"],
  [ShiftStatus.GhostTrade, { person: ben, swapRequest: trade }, "Yours if you and a manager agree"],
  [ShiftStatus.GhostTrade, { swapRequest: agreed }, "Yours once a manager agrees"],
])("a card that is %s with %o reads %s", async (cardStatus, fields, words) => {
  // The shift is formatted as Ana sees it, then its cardStatus is overwritten, so the row of the
  // table decides the status and not the formatting.
  const shift = { ...rawToFormattedShift(shiftAt(12, 20, fields), "ana"), cardStatus };
  root.render(<ShiftSummaryCard shift={shift} detailsToShow={{}} />);
  await expect.element(page.getByText(words)).toBeVisible();
});

test("a shift's card has the details that its screen wants, and its place", async () => {
  const onPress = vi.fn();
  // Hours count on past 24: 25.5 is 1:30 AM on the next day, and 25.5 - 18 gives the 7.5 hours
  // that the card tells.
  const shift = rawToFormattedShift(
    shiftAt(18, 25.5, { stations: [{ name: "Grill" }, { name: "Fry" }], isVolume: true }),
    "ben",
  );
  const locations = {
    shouldShowLocationBadges: true,
    getBadgePropsForLocation: () => ({ color: "teal", type: "primary", label: "Pier 4" }) as const,
  };
  root.render(
    <ShiftSummaryCard
      showDate
      shift={shift}
      assignee="Ana Ruiz"
      detailsToShow={{ assignee: true, stations: true, duration: true }}
      multiLocationSchedulingProps={locations}
      onPress={onPress}
    />,
  );
  // A button's name is gathered from its content in order, so this one string checks both the
  // details and their sequence.
  const name = "Today Pier 4 6:00 PM – 1:30 AM (est.) Ana Ruiz Grill, Fry 7.5 hour shift";
  await page.getByRole("button", { name }).click();
  expect(onPress).toHaveBeenCalledOnce();
});

// Hours count from today's midnight, so -240 lies ten days back. Without an approver's name the
// card speaks of a schedule manager, and "mARIA" shows that names are put into proper case.
test.each([
  [{ status: "PENDING_APPROVAL" }, "Pending review...Waiting on manager decision"],
  [
    { status: "APPROVED", approverName: "mARIA", timeOfDecision: atHour(9) },
    "Approved by MariaToday at 9:00 AM",
  ],
  [
    { status: "DENIED", approvedReason: "A wedding", timeOfDecision: atHour(-240) },
    "Denied by a schedule manager10 daysA wedding",
  ],
  [{ status: "CANCELED" }, ""],
])("the card of %o reads %s", async (props, words) => {
  // Drawn at once, because the pattern for the canceled card also fits an empty page and would
  // pass before anything was there. The pattern leaves room for two characters at the end, as an
  // icon's glyph can take two code units.
  flushSync(() => root.render(<StatusCard {...props} />));
  // The corner's icon comes after the words.
  await expect.poll(text).toMatch(new RegExp(`^${words}.?.?$`));
});

test("a person has the number that is in use", async () => {
  // The first number is primary but inactive, so being primary isn't enough to be shown.
  const phoneNumbers = [
    { number: 1, isActive: false, isPrimary: true },
    { number: 2, isActive: true, isPrimary: true },
  ];
  root.render(<PersonCard person={{ firstName: "Ana", lastName: "Ruiz", phoneNumbers }} />);
  await expect.poll(text).toBe("ARAna Ruiz2");
});

// Days are counted by the calendar: -1 is 11 PM yesterday and already "1 day ago", while 24 * 5 +
// 1 is 1 AM on March 16, five days on.
test.each([
  [20, "Wed, Mar 11, 2026Today"],
  [-1, "Tue, Mar 10, 2026" + "1 day ago"],
  [24 * 5 + 1, "Mon, Mar 16, 2026" + "5 days from today"],
])("a day %i hours from midnight reads %s", async (hour, words) => {
  root.render(<RelativeDateCard targetTimestamp={atHour(hour)} />);
  await expect.poll(text).toBe(words);
});

test("a manager reads how many hours somebody would work, and whether that is too much", async () => {
  // 44 projected hours exceed the 40 allowed, which brings up the warning, though the present 36
  // don't.
  const hours = { currentHours: 36, projectedHours: 44, maxWeeklyHours: 40 };
  root.render(<RequestPersonDetailsCard person={ben} {...hours} laborCostChange={-12.5} />);
  await expect.element(page.getByText("More than the 40 hours allowed in a week")).toBeVisible();
  // An icon marks the figure that is too high.
  expect(text()).toMatch(/Current36 hoursProjected.?.?44 hoursLabor cost-\$12.50/);
  // Once approved and read-only, the same figures change their labels: projectedHours is now
  // "Previous" and currentHours "Adjusted". The poll has to come before the last check, or that
  // could still read the earlier card.
  root.render(<RequestPersonDetailsCard readOnly person={ben} status="APPROVED" {...hours} />);
  await expect.poll(text).toContain("Previous44 hoursAdjusted36 hours");
  expect(text()).not.toContain("allowed");
});

// Up to three faces are shown, and a badge stands for the rest: four people give three avatars and
// one badge.
test.each([
  { count: 0, avatars: 0, badges: 0 },
  { count: 2, avatars: 2, badges: 0 },
  { count: 4, avatars: 3, badges: 1 },
])("$count people are $avatars avatars", async ({ count, avatars, badges }) => {
  // Flushed for the row with no people, whose expected zeros would also be true of a page not yet
  // drawn.
  flushSync(() => root.render(<MultiUserAvatar avatarPersons={Array.from({ length: count }, () => ben)} />));
  const find = (selector: string) => document.querySelectorAll(selector).length;
  await expect
    .poll(() => [find('[role="img"]'), find('[data-testid="badge-icon"]')])
    .toEqual([avatars, badges]);
});
