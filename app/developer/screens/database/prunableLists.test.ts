/*
 * Runs the real query on a database that is opened anew for each test, and checks which completed
 * lists come back, and how often.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { forgetMarks, insert, leaveLocation, openLocation } from "../../../testing/location.node";
import { readPrunableLists } from "./prunableLists";

beforeEach(openLocation);
afterEach(leaveLocation);

test("finished lists of which the device still has the template, once for each item that they belong to", async () => {
  // A hundred days ago is long enough for a list to be pruned; "recent" has just been completed
  // and must not appear.
  const completionTime = nowInSeconds() - 100 * ONE_DAY_IN_SECONDS;
  const finished = { listId: "opening", completionTime, syncedTime: 1 };
  await insert("ListTemplate", [{ id: "opening", title: "Opening" }]);
  // "main" has no link and comes once, as primary. "sub" gets two links below and comes twice.
  // "unknown" refers to a template that isn't there, so the inner join drops it.
  await insert("ListInstance", [
    { id: "main", ...finished, instanceTitle: "Monday" },
    { id: "sub", ...finished },
    { id: "unknown", ...finished, listId: "gone" },
    { id: "recent", ...finished, completionTime: nowInSeconds() },
  ]);
  await insert("ItemResultSubListInstance", [
    { id: "link 1", listInstanceId: "sub", itemResultId: "a" },
    { id: "link 2", listInstanceId: "sub", itemResultId: "b" },
  ]);
  await forgetMarks();
  const common = { title: "Opening", completionTime };
  // The query sets no order, so the rows are sorted by link. A null link becomes the text "null",
  // which comes after "link 2".
  expect((await readPrunableLists()).toSorted((a, b) => `${a.linkId}`.localeCompare(`${b.linkId}`))).toEqual([
    { id: "sub", linkId: "link 1", instanceTitle: null, isPrimaryList: 0, ...common },
    { id: "sub", linkId: "link 2", instanceTitle: null, isPrimaryList: 0, ...common },
    { id: "main", linkId: null, instanceTitle: "Monday", isPrimaryList: 1, ...common },
  ]);
});
