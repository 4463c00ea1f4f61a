/*
 * Drives two tablets of one location through the time clock and compares what they show with the
 * rows that the server stores. The tests share the server, both tablets and one person, and build
 * on each other: the first leaves Robin clocked out, which is the state in which the second
 * begins. The helper looks for the row with the state before, so a punch on one tablet also proves
 * that the other's has arrived.
 */
import { expect, test } from "vitest";
import { openLocation } from "./location";
import { Tablet } from "./tablet";
import { getTime } from "./time";

const { server, open } = await openLocation();
const [door, kitchen] = await Promise.all([open("door"), open("kitchen", { time: getTime() })]);

const ROBIN = "Robin Keller";
const punch = async (tablet: Tablet, before: string, action: string, after: string) => {
  await tablet.rowOf(ROBIN, before).click();
  await tablet.press("9", "9", "9", "9", action);
  await tablet.seePunch(ROBIN, after);
};

test("whoever clocks in at the door without a network takes a break at the kitchen's tablet", async () => {
  await door.rowOf(ROBIN, "clocked out").waitFor();
  await door.setOffline(true);
  await punch(door, "clocked out", "Clock in", "clocked in");
  await door.setOffline(false);

  await punch(kitchen, "clocked in", "Start break", "on a break");
  await punch(door, "on a break", "End break", "clocked in");
  await punch(kitchen, "clocked in", "Clock out", "clocked out");
  await door.rowOf(ROBIN, "clocked out").waitFor();

  const robin = (await server.rows("Person")).find(({ firstName }) => firstName === "Robin");
  const punches = (await server.rows("ClockPunch")).filter(({ personId }) => personId === robin?.id);
  // An array matches only at the same length, so a punch sent twice after the time offline would
  // fail here.
  expect(punches).toMatchObject([{ noShiftFlag: 1, clockOut: expect.any(Number) }]);
  const breaks = (await server.rows("ShiftActivity")).filter(
    ({ clockPunchId }) => clockPunchId === punches[0]?.id,
  );
  expect(breaks).toMatchObject([{ endTime: expect.any(Number) }]);
});

test("whoever takes a break at the door is soon signed out in the kitchen", async () => {
  await kitchen.signIn(ROBIN, "9999");
  await punch(door, "clocked out", "Clock in", "clocked in");
  await punch(door, "clocked in", "Start break", "on a break");
  await kitchen.rowOf(ROBIN, "on a break").waitFor();
  const login = kitchen.page.getByRole("button", { name: "Log in", exact: true });
  // Looked at first, so that the poll sees a change and not a button that was there all along.
  expect(await login.isVisible()).toBe(false);
  // They would be signed out after half an hour without a touch, too, which this never reaches.
  await expect
    .poll(async () => {
      await kitchen.page.clock.fastForward(1000);
      return login.isVisible();
    })
    .toBe(true);
});
