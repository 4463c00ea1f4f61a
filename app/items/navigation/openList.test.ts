/*
 * Walks through the opening and closing of lists and item histories on a real history object and
 * checks the path after each step. What matters is which steps push an entry and which replace
 * one, because that decides where closing leads.
 */
import { expect, test } from "vitest";
import { createHistory, NO_WAY_BACK } from "../../router/history";
import {
  closeItemAudit,
  closeList,
  openItemAudit,
  openList,
  openListOfAnswer,
  selectWorkOrderInstanceIdFromRoute,
} from "./openList";

test.each([
  ["/workOrders/workOrderInstances/a", "a"],
  ["/workOrders/workOrderInstancesHistory/a/comments", "a"],
  ["/workOrders/workOrderInstances", null],
  ["/workOrders/templates/a", null],
])("the work order of %s", (pathname, id) => {
  // The id is taken from the pathname alone, so the rest of the location is filler.
  const location = { pathname, search: "", hash: "", state: undefined, key: "1" };
  expect(selectWorkOrderInstanceIdFromRoute({ router: { location } } as never)).toBe(id);
});

test.each([
  ["/reports/itemAudits/a", closeItemAudit],
  ["/reports/listInstance/a", closeList],
])("%s has a way back also where the application has started with it", (path, close) => {
  // With a single entry there is nothing to go back to, so closing must name the parent page
  // itself.
  const history = createHistory(NO_WAY_BACK);
  history.startAt(path);
  close(history);
  expect(history.location.pathname).toBe("/reports");
});

test.each(["/lists", "/lists/history", "/timeTemperature"])(
  "how an answer came about is shown where its list is open: %s",
  (area) => {
    const history = createHistory(NO_WAY_BACK);
    history.startAt(`${area}/listInstances/a?groupBy=LIST`);
    // This first rewrites the list's entry so that it names item b, then pushes the item's page
    // with the state "fromItem". Closing sees that state and goes back, so the id "a" isn't used
    // there.
    openItemAudit(history, "b");
    expect(history.location.pathname).toBe(`${area}/listInstances/items/b`);
    closeItemAudit(history, "a");
    expect(history.location.pathname).toBe(`${area}/listInstances/a`);
  },
);

test("from a list inside a reported one the way leads back to that, and then to the report", () => {
  const history = createHistory(NO_WAY_BACK);
  history.startAt("/reports/filter/f");
  history.push("/reports/listInstance/outer?groupByType=DAY");
  // No entry for "inner" exists yet, so it is pushed with the present query. "outer" is found in
  // the way and reopened with its old query plus the item, which is why one close is enough to
  // reach the filter.
  openList(history, "inner");
  expect(history.location.pathname).toBe("/reports/subListInstance/inner");
  openList(history, "outer", { sourceItemResultId: "item" });
  expect(history.location).toMatchObject({
    pathname: "/reports/listInstance/outer",
    search: "?groupByType=DAY&sourceItemResultId=item",
  });
  closeList(history);
  expect(history.location.pathname).toBe("/reports/filter/f");
});

test("from the list that an answer has called for the way leads to the item's list, and then out of it", () => {
  const history = createHistory(NO_WAY_BACK);
  history.startAt("/lists/listInstances?mode=ALL");
  openList(history, "outer");
  openItemAudit(history, "item");
  // Goes back from the item's page to "outer", then replaces that with "action". Each replace
  // hands on the state "fromColumn", so the close at the end still goes back to the column.
  openListOfAnswer(history, "action", "outer");
  expect(history.location.pathname).toBe("/lists/listInstances/action");
  openList(history, "outer", { sourceItemResultId: "item" });
  closeList(history);
  expect(history.location.pathname).toBe("/lists/listInstances");

  // In the reports the item's page stays in the way and "action" is pushed after it. "outer" was
  // never open here, so it replaces "action", and closing leads to the item's page.
  history.startAt("/reports/itemResults/f");
  history.push("/reports/itemAudits/item");
  openListOfAnswer(history, "action", "outer");
  openList(history, "outer", { sourceItemResultId: "item" });
  closeList(history);
  expect(history.location.pathname).toBe("/reports/itemAudits/item");
});
