import { expect, test } from "vitest";
import { selectWorkOrderInstanceIdFromRoute } from "./openList";

test.each([
  ["/workOrders/workOrderInstances/a", "a"],
  ["/workOrders/workOrderInstancesHistory/a/comments", "a"],
  ["/workOrders/workOrderInstances", null],
  ["/workOrders/templates/a", null],
])("the work order of %s", (pathname, id) => {
  const location = { pathname, search: "", hash: "", state: undefined, key: "1" };
  expect(selectWorkOrderInstanceIdFromRoute({ router: { location } } as never)).toBe(id);
});
