/*
 * Checks which path a schedule link leads to, by sending it through the decoder and the command
 * handler with a mocked navigation. The first table holds links that name a record, whose path has
 * to carry the global id made from the type and the plain id. The second holds links that end at a
 * fixed path, among them an unknown action and an action whose record id is absent.
 */
import { expect, test, vi } from "vitest";
import { decodeCommand } from "../core/application/decodeCommand";
import { toGlobalId } from "../core/globalId";
import { matchPath } from "../router";
import { idOf } from "../testing/people";
import { onCommand } from "./commands";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES as ROUTES } from "./paths";

/**
 * Gives the path of the last navigation, or undefined if the link gives no command or the handler
 * doesn't navigate.
 */
const open = async (link: string) => {
  const command = decodeCommand(link);
  const navigateTo = vi.fn<(path: string) => void>();
  if (command) await onCommand(command, { navigateTo } as unknown as Parameters<typeof onCommand>[1]);
  return navigateTo.mock.lastCall?.[0];
};

const id = idOf("one");

test.each([
  ["myShiftDetails", "shiftParentId", ROUTES.DASHBOARD_SHIFT_DETAILS, "ScheduleShift"],
  ["coworkerShiftDetails", "shiftParentId", ROUTES.DASHBOARD_SHIFT_DETAILS, "ScheduleShift"],
  ["managePickup", "shiftParentId", ROUTES.MANAGE_PICKUP, "ScheduleShift"],
  ["manageSwap", "tradeId", ROUTES.MANAGE_SWAP, "ScheduleShiftTrade"],
  ["tradeDetails", "tradeId", ROUTES.TRADE_DETAILS, "ScheduleShiftTrade"],
  ["manageTimeOff", "availabilityId", ROUTES.MANAGE_TIMEOFF, "ScheduleAvailability"],
  ["manageAvailability", "availabilityGroupId", ROUTES.MANAGE_AVAILABILITY, "ScheduleAvailabilityGroup"],
])("a link to %s opens the record that it names", async (action, key, route, type) => {
  const path = await open(`kevra://schedule/${action}?${key}=${id}`);
  const match = matchPath(path ?? "", { path: `${EXTERNAL_ROOT_PATH}${route}/:id`, exact: true });
  expect(match?.params.id).toBe(toGlobalId(type, id));
});

// The name "constructor" is inherited by plain objects, so its row fails if the handler looks
// beyond the table's own keys.
test.each([
  ["schedule/availability", EXTERNAL_ROOT_PATH + ROUTES.AVAILABILITY_OVERVIEW],
  ["schedule/mySchedule", EXTERNAL_ROOT_PATH + ROUTES.SCHEDULE],
  ["schedule", EXTERNAL_ROOT_PATH],
  ["schedule/constructor", EXTERNAL_ROOT_PATH],
  ["schedule/manageSwap", EXTERNAL_ROOT_PATH],
])("%s opens a page of its own", async (link, path) => {
  expect(await open(`kevra://${link}`)).toBe(path);
});
