import { useEffect } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { usePromisePortal } from "../../../../components";
import { NETWORK_STATUS } from "../../../../core/constants";
import { updateSyncItem } from "../../../../state/syncInfo";
import { failing, type Fields } from "../../../../testing/answers";
import { stopClock } from "../../../../testing/clock";
import { fakeNetwork, graphQLServer } from "../../../../testing/network";
import { drawScreen, type TestScreen } from "../../../../testing/screen";
import { ListsModule } from "../../../state/ListsModule";
import { LogMenuBottomSheetContainer } from "./LogMenuBottomSheetContainer";

const network = fakeNetwork();
const goToListInstance = vi.fn<() => void>();
let screen: TestScreen;

const running = {
  id: "process",
  status: null,
  endTimestamp: null,
  lastValue: null,
  product: { id: "soup" },
  sensorDevice: { id: "cooler" },
  workflow: { id: "holding", name: "Holding", states: [{ id: "s", type: "HOLD" }], parent: { id: "family" } },
};

const Screen = () => {
  const { showPortal } = usePromisePortal();
  useEffect(() => {
    showPortal(LogMenuBottomSheetContainer, {
      listInstanceId: "list",
      listTitle: "Soup",
      goToListInstance,
    });
  }, [showPortal]);
  return null;
};

const open = (process: Fields | null, temperature?: number) => {
  screen = drawScreen(<Screen />, {
    path: "/timeTemperature/listInstances/list?workflowId=ALL_TIME_TEMP_LOGS",
    modules: [ListsModule],
    answers: {
      listInstance: process && {
        id: "list",
        itemResults: [{ resultDouble: temperature, itemTemplate: { type: "MEASUREMENT" } }],
        workflowInstance: process,
      },
      products: [{ id: "rice", name: "Rice" }],
    },
  });
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  screen.signIn();
};

beforeEach(() => {
  goToListInstance.mockReset();
  network.answer = graphQLServer({
    createWorkflowInstance: { workflowInstance: { id: "new" } },
    stopWorkflowInstance: { workflowInstance: { id: "process" } },
    deleteWorkflowInstance: { workflowInstanceId: "process" },
  });
});

const option = (name: RegExp | string) => page.getByRole("button", { name });
const heading = (name: string) => page.getByRole("heading", { name, exact: true });
const inputs = () =>
  network.requests.flatMap(({ body }) => {
    const { input } = (body.variables ?? {}) as { readonly input?: Fields };
    return input ? [input] : [];
  });

test("what can be done follows from how the process stands; before that is known, nothing can", async () => {
  open(null);
  await expect.element(option(/^Make a copy/)).toBeDisabled();
  screen.close();
  open({ ...running, lastValue: "140", endTimestamp: 5 });
  await expect.element(option(/^Start new Holding process/)).toBeEnabled();
  await expect.element(option(/^Delete process/)).not.toBeInTheDocument();
  await expect.element(option(/^Product sold out/)).not.toBeInTheDocument();
  screen.close();
  // This device has a temperature that the server hasn't received.
  open(running, 140);
  await expect.element(option(/^Product sold out/)).toBeEnabled();
  await expect.element(option(/^Delete process/)).not.toBeInTheDocument();
  screen.close();
  // Somebody may do the present list, but not the one with which such a process begins.
  open({ ...running, workflow: { ...running.workflow, isClosed: true } });
  await expect.element(option(/^Product sold out/)).toBeEnabled();
  await expect.element(option(/^Make a copy/)).toBeDisabled();
  await expect.element(option(/^Start new Holding process/)).toBeDisabled();
});

test.each(["Make a copy", "Start new Holding process"])(
  "%s leads to the process that it starts",
  async (name) => {
    const time = stopClock();
    open(running);
    const { history } = screen.store;
    const column = "/timeTemperature/listInstances?workflowId=ALL_TIME_TEMP_LOGS";
    goToListInstance.mockImplementation(() => history.replace(column));
    await option(new RegExp(`^${name}`)).click();
    if (name !== "Make a copy") await page.getByRole("radio", { name: "Rice" }).click();
    await time.until(expect.poll(() => history.location.state).toBe("started:new"));
    expect(history.location.pathname + history.location.search).toBe(column);
  },
);

test("a product that is sold out ends its process, and the list is left once the sync had its time", async () => {
  const time = stopClock();
  open(running);
  await option(/^Product sold out/).click();
  await expect
    .poll(inputs)
    .toEqual([expect.objectContaining({ workflowInstanceId: "process", status: "ET_SOLD_OUT" })]);
  await expect.element(option(/^Make a copy/)).toBeDisabled();
  // The sync brings the end of the process before the sheet closes.
  screen.answers.listInstance = { id: "list", workflowInstance: { ...running, endTimestamp: 5 } };
  await screen.changeRows();
  await expect.element(option(/^Product sold out/)).toBeVisible();
  expect(goToListInstance).not.toHaveBeenCalled();
  await time.advance(3000);
  await expect.poll(() => goToListInstance.mock.calls.length).toBe(1);
});

test("nobody can tell whether a process has ended whose answer was lost, until another try ends it for sure", async () => {
  const time = stopClock();
  const { answer } = network;
  network.answer = () => Promise.reject(new TypeError("The line is gone"));
  open(running);
  await option(/^Product sold out/).click();
  await expect.element(page.getByText(/^No answer has come\. Nobody can tell/)).toBeVisible();
  await expect.element(heading("Something went wrong.")).not.toBeInTheDocument();
  network.answer = answer;
  await option("Try again").click();
  await time.until(new Promise<void>((resolve) => goToListInstance.mockImplementation(resolve)));
});

test("a failure is told and leaves the options; without a connection nothing is sent", async () => {
  network.answer = graphQLServer({ createWorkflowInstance: failing("No") });
  open(running);
  const { products } = screen.answers;
  screen.answers.products = failing("No");
  await option(/^Start new Holding/).click();
  await expect.element(heading("The products could not be read")).toBeVisible();
  screen.answers.products = products;
  await option("Retry").click();
  await page.getByRole("radio", { name: "Rice" }).click();
  await expect.element(heading("Something went wrong.")).toBeVisible();
  expect(inputs()).toEqual([expect.objectContaining({ productId: "rice", workflowId: "holding" })]);
  await option("OK, got it").click();
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await option(/^Make a copy/).click();
  await expect.element(heading("You’re offline.")).toBeVisible();
  expect(inputs()).toHaveLength(1);
});

test("a press beside them neither answers the question nor closes the notice", async () => {
  const time = stopClock();
  const pressBeside = async () => {
    await time.advance(500);
    await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  };
  open(running);
  await option(/^Delete process/).click();
  await expect.element(heading("Confirm deletion")).toBeVisible();
  await pressBeside();
  await option("No, cancel").click();
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await option(/^Make a copy/).click();
  await expect.element(heading("You’re offline.")).toBeVisible();
  await pressBeside();
  await option("Ok, Got it").click();
  await expect.element(heading("You’re offline.")).not.toBeInTheDocument();
});

test.each([
  [/^Delete process/, "deleteWorkflowInstance", "PROCESS_HAS_TEMPERATURE", "has a temperature already"],
  [/^Product sold out/, "stopWorkflowInstance", "PROCESS_HAS_ENDED", "has ended already"],
])("where another device was faster than %s, people read so", async (name, operation, refusal, text) => {
  network.answer = graphQLServer({ [operation]: failing(refusal) });
  open(running);
  await option(name).click();
  if (operation === "deleteWorkflowInstance") await option("Yes, delete").click();
  await expect.element(heading(`This process ${text}`)).toBeVisible();
  expect(goToListInstance).not.toHaveBeenCalled();
});

test("with the session of whoever asked for it, an open question goes too, and nothing happens", async () => {
  for (const [name, title] of [
    [/^Delete process/, "Confirm deletion"],
    [/^Start new Holding/, "Select a product"],
  ] as const) {
    open(running);
    await option(name).click();
    await expect.element(heading(title)).toBeVisible();
    screen.signOut();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
    screen.close();
  }
  expect(inputs()).toEqual([]);
});
