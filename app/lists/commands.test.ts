/*
 * Checks what happens when a list arrives only after the command to open it: someone still on the
 * history's path is moved to the list, and someone who has gone elsewhere stays there.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../core/globalId";
import { dispatchAction, getState, takeAction } from "../core/store/bridge";
import { routerReducer } from "../router/state";
import { driveClock } from "../testing/clock";
import { insert, leaveLocation, openLocation } from "../testing/location.node";
import { idOf } from "../testing/people";
import { openStore } from "../testing/store";
import { onCommand } from "./commands";

const time = driveClock();
beforeEach(openLocation);
afterEach(leaveLocation);

const id = idOf("late");
/**
 * The path of an open list. Its `mode` is in the query string, which `pathname` leaves out.
 */
const place = `/lists/listInstances/${toGlobalId("ListInstance", id)}`;

test.each([
  ["opens for whoever still waits there", [], place],
  ["leaves alone whoever has gone on", ["/home"], "/home"],
])("a list that comes after its notification %s", async (_what, visited, path) => {
  const { history } = openStore({ router: routerReducer });
  const navigateTo = (to: string) => history.push(to);
  const command = { namespace: "lists", data: { listInstanceId: id } };
  await onCommand(command, { navigateTo, dispatchAction, getState, takeAction });
  visited.forEach(navigateTo);
  // Inserted after the command has run, so that the command found no row and began to wait.
  await insert("ListInstance", [{ id }]);
  await time.advance(2000);
  expect(history.location.pathname).toBe(path);
  // Nobody waits for it any more.
  await insert("ListInstance", [{ id: idOf("next") }]);
  // This further write starts no timer once the following has stopped.
  expect(time.pending).toBe(0);
});
