/*
 * Checks that the screen draws a request from the route's state and that a press leads to its own
 * page.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { driveClock } from "../../../testing/clock";
import { drawScreen } from "../../../testing/screen";
import { atHour } from "../../../testing/shifts";
import RelatedTimeOffs from "./RelatedTimeOffs";

driveClock();

test("a manager sees who else wants time off then, and opens it", async () => {
  const scheduleAvailability = {
    id: "id=",
    status: "PENDING_APPROVAL",
    startTimestamp: atHour(24),
    endTimestamp: atHour(48),
    submitTimestamp: atHour(7.5),
    person: { firstName: "Ben", lastName: "Adler" },
  };
  // Drawn first without any state, so the heading also shows that the screen copes with having
  // none.
  const { store } = drawScreen(<RelatedTimeOffs />);
  await expect.element(page.getByRole("heading", { name: "Related requests" })).toBeVisible();

  const { history } = store;
  // The null edge stands for a gap in the connection, which the list must pass over.
  const state = { allScheduleEvents: { edges: [{ node: { scheduleAvailability } }, null] } };
  history.push("/schedule/manageRelatedTimeOff", { side: "right", state });
  await page.getByRole("button", { name: "Ben Adler 2h Wants time off Thu, Mar 12, all day" }).click();
  // The id ends in `=` on purpose, as it has to be encoded to `%3D` in the path.
  expect(history.location.pathname).toBe("/schedule/manageTimeOff/id%3D");
  expect(history.location.state).toMatchObject({ state: { scheduleAvailability } });
});
