/*
 * Draws the recent activity view in a browser against a fake network, first with a failing answer
 * and then, after a press on the retry button, with requests. The steps run in order on one
 * screen, so the second half starts from the error that the first half left there. Both halves
 * share the answers object, which the test changes in between.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf, failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { atHour, shiftAt } from "../../../testing/shifts";
import RecentActivityView from "./RecentActivityView";

driveClock();
const network = fakeNetwork();

const request = (id: string, status: string) => ({
  type: "SHIFT_TRADE_PICKUP",
  submitTimestamp: atHour(7),
  scheduleShiftTrade: {
    id,
    status,
    originalShiftOwner: ben,
    requestedShiftOwner: ana,
    scheduleShift: shiftAt(32, 40),
  },
});

test("lists requests of all locations, and says when they could not be read", async () => {
  const answers: Record<string, unknown> = { allScheduleEvents: failing("No") };
  // Reads answers anew for each query, so the entry that is replaced below reaches the retry.
  network.answer = (sent) => graphQLServer(answers)(sent);
  const screen = drawScreen(<RecentActivityView />);
  screen.signIn();
  await expect.element(page.getByText("Unable to load recent activity.")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Go back" })).toBeVisible();

  const elsewhere = request("3", "DENIED");
  // The third request comes back only if the query asks for all locations. Without that flag there
  // would be two rows and the comparison below would fail.
  answers.allScheduleEvents = ({ filter }: { readonly filter: { readonly includeAllLocations?: boolean } }) =>
    connectionOf(
      request("1", "PENDING_APPROVAL"),
      request("2", "APPROVED"),
      ...(filter.includeAllLocations ? [elsewhere] : []),
    );
  await page.getByRole("button", { name: "Retry button" }).click();
  const rows = page.getByRole("button", { name: /Pickup request/ });
  // Waits for a row, because elements() below reads the page once and does not retry.
  await expect.element(rows.first()).toBeVisible();
  expect(rows.elements().map(({ textContent }) => textContent)).toEqual([
    expect.stringContaining("Waiting on manager decision"),
    expect.stringContaining("Approved by a schedule manager"),
    expect.stringContaining("Denied by a schedule manager"),
  ]);
  expect(await findFlaws(screen.place)).toEqual([]);
});
