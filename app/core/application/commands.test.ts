import { afterEach, beforeEach, describe, expect, it, test, vi } from "vitest";
import { dbManager } from "../../database";
import { onCommand } from "../../lists/commands";
import { testLinks } from "../../platform/links/index.node";
import { toGlobalId } from "../globalId";
import { newId } from "../uuid";
import { AppCommandRouter } from "./AppCommandRouter";
import { decodeCommand } from "./decodeCommand";
import { getLaunchUrl, takeLaunchUrl } from "./launchUrl";

const id = newId();
const navigate = vi.fn();

beforeEach(() => {
  AppCommandRouter.reset();
  AppCommandRouter.registerNamespace("lists", onCommand);
  AppCommandRouter.connectNavigation(navigate);
  navigate.mockClear();
});
afterEach(() => vi.restoreAllMocks());

it.each([
  [
    `/lists?listInstanceId=${id}&locationId=${id}`,
    { namespace: "lists", data: { listInstanceId: id, locationId: id } },
  ],
  [`kevra://lists?listInstanceId=${id}`, { namespace: "lists", data: { listInstanceId: id } }],
  [
    `https://kevra.example/lists/workOrderPost?workOrderInstanceId=${encodeURIComponent(toGlobalId("WorkOrderInstance", id))}`,
    { namespace: "lists", action: "workOrderPost", data: { workOrderInstanceId: id } },
  ],
  ["/lists?listInstanceId=../../developer&mode=x", { namespace: "lists", data: {} }],
  [`/labels/print?labelId=${id}`, null],
  ["/developer", null],
  ["http://", null],
])("a link may open screens, and nothing else: %s", (link, command) => {
  expect(decodeCommand(link)).toEqual(command);
});

describe("where lists commands lead", () => {
  const global = (type: string) => encodeURIComponent(toGlobalId(type, id));
  const orders = "/workOrders/workOrderInstances";
  it.each([
    [undefined, {}, [], "/lists"],
    [undefined, { listInstanceId: id }, [], `/lists/history/listInstances/${global("ListInstance")}`],
    [
      undefined,
      { listInstanceId: id },
      [{ completionTime: 5 }],
      `/lists/history/listInstances/${global("ListInstance")}`,
    ],
    [
      undefined,
      { listInstanceId: id },
      [{ completionTime: null }],
      `/lists/listInstances/${global("ListInstance")}?mode=ALL`,
    ],
    ["createWorkOrder", { workOrderInstanceId: id }, [], orders],
    ["createWorkOrder", { workOrderInstanceId: id }, [{ id }], `${orders}/${global("WorkOrderInstance")}`],
    ["closeWorkOrder", { workOrderInstanceId: id }, [], orders],
    ["workOrderPost", { workOrderInstanceId: id }, [], `${orders}/${global("WorkOrderInstance")}/posts`],
    ["workOrderPost", {}, [], orders],
    ["somethingElse", {}, [], "/lists"],
  ])("%s with %o and the rows %o", async (action, data, rows, path) => {
    vi.spyOn(dbManager, "runReadQuery").mockResolvedValue(rows);
    await AppCommandRouter.completeStartup();
    await AppCommandRouter.executeCommand({ namespace: "lists", action, data });
    expect(navigate).toHaveBeenCalledExactlyOnceWith(path);
  });
});

test("commands wait for the start, a failing one holds up nothing, and the last wish is the first route", async () => {
  const print = vi.fn().mockRejectedValue(new Error("no printer"));
  AppCommandRouter.registerNamespace("labels", print);
  await AppCommandRouter.executeCommandAfterStartup({ namespace: "labels" });
  await AppCommandRouter.executeCommandAfterStartup({ namespace: "" });
  await AppCommandRouter.executeCommandAfterStartup({ namespace: "lists", action: "closeWorkOrder" });
  AppCommandRouter.navigateTo("/lists/main");
  expect(print).not.toHaveBeenCalled();
  expect(await AppCommandRouter.completeStartup()).toBe("/workOrders/workOrderInstances");
  expect(print).toHaveBeenCalledOnce();
  expect(navigate).not.toHaveBeenCalled();
  expect(await AppCommandRouter.completeStartup()).toBeNull();
  AppCommandRouter.navigateTo("/lists");
  expect(navigate).toHaveBeenCalledWith("/lists");
});

test("a command without an area is refused, one of an unknown area ignored", async () => {
  await expect(AppCommandRouter.executeCommand({ namespace: "" })).rejects.toBeUndefined();
  expect(AppCommandRouter.executeCommand({ namespace: "unknown" })).toBeUndefined();
});

test("with what the application was started is known after somebody has followed it", async () => {
  testLinks.launchWith("kevra://lists");
  expect(await takeLaunchUrl()).toBe("kevra://lists");
  testLinks.launchWith(null);
  expect(await takeLaunchUrl()).toBeNull();
  expect(getLaunchUrl()).toBe("kevra://lists");
});
