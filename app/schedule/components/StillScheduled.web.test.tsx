/*
 * Draws StillScheduled in a browser against a fake network and compares the text of its alert.
 * Shifts and times off are given in hours counted from midnight on Wednesday, March 11, so 24 is
 * the start of Thursday. The helper open sets the answer, draws the component and signs in; the
 * tests then poll, because the answer arrives later.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../core/globalId";
import { setSettings } from "../../state/settings/companySettings";
import { connectionOf, failing, type Fields } from "../../testing/answers";
import { driveClock } from "../../testing/clock";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { atHour, shiftAt } from "../../testing/shifts";
import { StillScheduled } from "./StillScheduled";

// The expected texts hold fixed dates, and shifts that are over are left out, so the clock must
// not be the real one.
driveClock();
const network = fakeNetwork();

/**
 * A location other than the signed-in one, which is why its name shows up in the expected lines.
 */
const mill = { id: toGlobalId("Location", "mill"), name: "Old Mill" };
/**
 * Chosen around the edges: one that is over, one under way, one that ends at 1 AM on Thursday, one
 * from Friday 10 PM to Saturday 6 AM, and one at the other location.
 */
const SHIFTS = [
  shiftAt(6, 9),
  shiftAt(9, 13),
  shiftAt(17, 25),
  shiftAt(70, 78),
  shiftAt(81, 89, { location: mill }),
];
const EVENING = "Wed, Mar 11, 5:00 PM – Thu, Mar 12, 1:00 AM";
const NIGHT = "Fri, Mar 13, 10:00 PM – Sat, Mar 14, 6:00 AM";

/** Shows what somebody reads who is off between two hours. */
const open = (
  start: number,
  end: number,
  allScheduleShifts: unknown,
  locationIds: readonly string[] = [],
) => {
  // Has to be in place before the component is drawn and sends its query.
  network.answer = graphQLServer({ allScheduleShifts });
  const span = { startTimestamp: atHour(start), endTimestamp: atHour(end) };
  const screen = drawScreen(<StillScheduled personId={ana.id} {...span} locationIds={locationIds} />);
  // With a day start at 4, the evening that ends at 1 AM doesn't count for a day off on Thursday,
  // while the night until 6 AM does for one on Saturday.
  screen.store.dispatch(setSettings({ dayStartHour: 4 }));
  screen.signIn();
  return screen;
};

// Two or more shifts begin with a line break, a single one follows the colon directly.
test.each([
  // At half past nine, the first shift is over and the second one has begun.
  ["today", 0, 24, `\nWed, Mar 11, 9:00 AM – 1:00 PM\n${EVENING}`],
  ["from one o'clock on", 13, 20, EVENING],
  ["on the days after a late evening", 24, 72, NIGHT],
  ["on the day after a night", 72, 96, `\n${NIGHT}\nSat, Mar 14, 9:00 AM – 5:00 PM, Old Mill`],
])("whoever is off %s reads which shifts stay", async (_, start, end, shifts) => {
  // Collects the filters, so the test can check what was asked as well as what is shown. The fake
  // server applies the two time limits itself and leaves the rest to the component.
  const asked: Fields[] = [];
  const { place } = open(start, end, ({ filter }: { readonly filter: Record<string, number> }) => {
    asked.push(filter);
    return connectionOf(
      ...SHIFTS.filter(
        ({ startTimestamp, endTimestamp }) =>
          startTimestamp! < filter.startingBeforeTimestamp! && endTimestamp! > filter.endingAfterTimestamp!,
      ),
    );
  });
  await expect.poll(() => asked.at(-1)).toMatchObject({ personId: ana.id, includeUnpublished: false });
  await expect
    .poll(() => place.querySelector("[role=alert]")?.textContent)
    .toBe(`Still on the schedule: ${shifts}`);
});

test("a night that lies in the day off is named, a shift at another location isn't, and of many only the first", async () => {
  // Ends at 28, exactly at the day start, so its end alone wouldn't keep it. It stays because it
  // begins at 24, within the day off.
  const night = shiftAt(24, 28, { location: mill });
  // Together with the night these are five shifts at the chosen location: three are named and two
  // are counted. The shift from 40 to 44 is missing from both.
  const more = [33, 57, 81, 105].map((hour) => shiftAt(hour, hour + 8, { location: mill }));
  const { place } = open(24, 120, connectionOf(night, shiftAt(40, 44), ...more), [mill.id]);
  await expect
    .poll(() => place.querySelector("[role=alert]")?.textContent?.split("\n"))
    .toEqual([
      "Still on the schedule: ",
      "Thu, Mar 12, 12:00 AM – 4:00 AM, Old Mill",
      "Thu, Mar 12, 9:00 AM – 5:00 PM, Old Mill",
      "Fri, Mar 13, 9:00 AM – 5:00 PM, Old Mill",
      "+2 more",
    ]);
});

test("shifts that could not be read are not taken for none", async () => {
  open(24, 48, failing("No"));
  await expect.element(page.getByText("Unable to load the schedule.")).toBeVisible();
  // Only the answer is replaced. The component has to ask again by itself after the press on
  // Retry.
  network.answer = graphQLServer({ allScheduleShifts: connectionOf(shiftAt(33, 41)) });
  await page.getByRole("button", { name: "Retry" }).click();
  await expect.element(page.getByText("Still on the schedule: Thu, Mar 12, 9:00 AM – 5:00 PM")).toBeVisible();
});
