import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { afterFirstScreen, LONGEST_WAIT } from "./firstScreen";

const time = driveClock();

test("a first screen that never says that it is shown is waited for once", async () => {
  const first = afterFirstScreen();
  await time.advance(LONGEST_WAIT);
  await first;
  let isOver = false;
  void afterFirstScreen().then(() => (isOver = true));
  await time.advance(0);
  expect(isOver).toBe(true);
});
