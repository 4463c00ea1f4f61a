/*
 * Draws the pickups screen in a browser against a fake GraphQL server, and uses it as a signed-in
 * person would. Before each test the answers are built anew and the screen is drawn, but a test
 * signs in by itself, so it can change the answers first. One test goes through the filter and the
 * person's own schedule, the other through a failure and a retry.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf, failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import PickupsView from "./PickupsView";

driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let screen: TestScreen;

const released = { person: ben, isReleased: true };

beforeEach(async () => {
  // One offer is for tomorrow in the person's role. The other is for Friday, since hour 57 is 9:00
  // two days after the first, and needs a role that the person lacks.
  answers = {
    person: { ...ana, roles: [{ id: "cook" }] },
    allScheduleEvents: connectionOf(
      { scheduleShift: shiftAt(33, 41, released) },
      { scheduleShift: shiftAt(57, 65, { ...released, role: { id: "host", name: "Host" } }) },
    ),
    allScheduleShifts: connectionOf(),
    allScheduleDays: connectionOf({ dayTimestamp: atHour(96) }),
  };
  // The answers are looked up at each request, so what a test changes after drawing reaches the
  // next request, such as a retry.
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(390, 844);
  screen = drawScreen(<PickupsView />);
});

const button = (name: string | RegExp) => page.getByRole("button", { name });

test("offers what fits the person, and shows the rest to whoever asks", async () => {
  screen.signIn();
  await expect.element(button(/Tomorrow.*You can pick it up/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await expect.element(button(/Fri, Mar 13/)).not.toBeInTheDocument();
  await button("All (2)").click();
  await expect.element(button(/Fri, Mar 13/)).toBeVisible();
  // The card is there by now, so this checks that it does not promise a shift the person cannot
  // take.
  await expect.element(button(/Fri, Mar 13.*You can pick it up/)).not.toBeInTheDocument();

  await button("Show my schedule").click();
  await expect.element(page.getByRole("heading", { name: "This Week" })).toBeVisible();
  await button("Hide my schedule").click();
  await expect.element(page.getByRole("heading", { name: "This Week" })).not.toBeInTheDocument();
});

test("what could not be read is no count of zero", async () => {
  answers.allScheduleShifts = failing("No");
  screen.signIn();
  await expect.element(page.getByText("Unable to load pickups.")).toBeVisible();
  await expect.element(button(/Matches/)).not.toBeInTheDocument();
  // The own shift now covers the same hours, 33 to 41, as the one offer in the right role. The
  // other offer fails by its role, which leaves a count of zero that was really read.
  answers.allScheduleShifts = connectionOf(shiftAt(33, 41));
  await button("Retry button").click();
  await expect.element(button("Matches (0)")).toBeVisible();
  await expect.element(page.getByText("No shift that you can take.")).toBeVisible();
});
