import { expect } from "vitest";
import { measureUntil } from "../measuring";
import {
  button,
  changeProbe,
  counter,
  daniel,
  holdProbeInto,
  kitchen,
  maria,
  priya,
  punch,
  server,
  SOUP,
  submitList,
  tom,
} from "./restaurant";

export const coolTo70 = async () => {
  await kitchen.signIn(...daniel);
  await kitchen.openList(SOUP);
  await kitchen.press("Temperature Probe");
  await holdProbeInto(19);
  const record = button(kitchen, "Record temperature");
  await measureUntil(server, expect, () => record.isEnabled());
  await record.click();
  await kitchen.press("Close", "Go back");
  await submitList(kitchen);
  await button(kitchen, new RegExp(`^List: ${SOUP}.*2/2`)).waitFor();
  // It is in its drawer, and silent.
  await changeProbe("virtual-thermometer", { isOutOfReach: true });
  await kitchen.press("Log out");
};

/** Tom agrees as soon as he comes, and Maria has the last word. */
export const tradeShifts = async () => {
  await punch(kitchen, tom, "Clock in", "clocked in");
  await kitchen.signIn(...tom);
  await kitchen.openArea("Schedule");
  await kitchen.page.getByText("Calendar", { exact: true }).click();
  await button(kitchen, /^Friday/).click();
  await button(kitchen, /Your shift/).click();
  await kitchen.press("Review");
  await kitchen.page.getByText("Dentist at eight", { exact: true }).waitFor();
  await kitchen.press("Accept");
  await kitchen.page.getByText("Waiting on manager decision").waitFor();

  await counter.signIn(...maria);
  await counter.openArea("Schedule");
  await counter.page.getByText("Manage", { exact: true }).click();
  await button(counter, /Want to trade shifts.*Fri,/).click();
  await counter.press("Approve button");
  await button(counter, "Approve button").waitFor({ state: "detached" });
  await counter.press("Log out");
};

export const goHome = () => punch(counter, priya, "Clock out", "clocked out");
