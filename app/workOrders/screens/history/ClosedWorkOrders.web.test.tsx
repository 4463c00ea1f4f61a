import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { SyncSubscriptionRegistry } from "../../../graphql/client/SyncSubscriptionRegistry";
import { syncUp, updateSyncItem } from "../../../state/syncInfo";
import { failing, type Fields } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import WorkOrders from "../WorkOrders";

/** The flag that allows changes. It is off in every build. */
let isChangeable = false;
vi.mock("../../../core/application/devFlags", async (load) => {
  const { isFlagEnabled } = await load<typeof import("../../../core/application/devFlags")>();
  return {
    isFlagEnabled: (...[flag]: Parameters<typeof isFlagEnabled>) =>
      flag === "CLOSE_WORK_ORDER_UPDATE" ? isChangeable : isFlagEnabled(flag),
  };
});

const network = fakeNetwork();
let answers: Record<string, unknown>;
let asked: Asked[];

interface Asked {
  readonly after?: string | null;
  readonly first?: number;
  readonly sortOrder?: Fields;
  readonly filter: Fields & { readonly instanceIds?: readonly string[]; readonly searchString?: string };
}

const property = (type: string, name: string, more: Fields) => ({
  id: toGlobalId("WorkOrderInstanceProperty", name),
  completionTimestamp: 1000,
  person: ben,
  templateProperty: { id: name, type, name, isRequired: true },
  ...more,
});
/** A photo that another device has taken but not sent. */
let photo: Fields = { id: "file", fileURI: null };
const orders = Array.from({ length: 25 }, (_, at) => ({
  id: `order ${at + 1}`,
  name: `Order ${at + 1}`,
  referenceId: String(at + 1),
  completionTimestamp: 2000,
  assignedPerson: ben,
  template: { id: "repair", referenceName: "REP" },
  instanceProperties: [
    property("SHORT_ENTRY", "Repaired by", {
      propertyText: "Casco",
      notes: [{ id: "note", body: "Ask them for the invoice", createTimestamp: 1500, author: ana }],
    }),
    property("PHOTO", "Photo", { propertyCompanyFiles: () => [photo] }),
  ],
}));

const find = (args: Asked) => {
  asked.push(args);
  const { after, first = 100, filter } = args;
  const found = orders.filter(({ id, name }) =>
    filter.instanceIds ? filter.instanceIds.includes(id) : name.includes(filter.searchString ?? ""),
  );
  const end = Number(after ?? 0) + first;
  return {
    edges: found.slice(Number(after ?? 0), end).map((node) => ({ cursor: node.id, node })),
    pageInfo: { hasNextPage: end < found.length, hasPreviousPage: false, endCursor: String(end) },
  };
};

const PATH = "/workOrders/workOrderInstancesHistory";
const open = (path = PATH): TestScreen =>
  drawScreen(<WorkOrders />, { path, answers: { listTemplates: [] } });
const button = (name: string | RegExp) => page.getByRole("button", { name });

beforeEach(async () => {
  isChangeable = false;
  asked = [];
  answers = { allWorkOrderInstances: find };
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(1280, 800);
});

test("closed work orders come page by page, and are found by a search of whoever is signed in", async () => {
  const screen = open();
  await expect.element(button("Log in with pin")).toBeVisible();
  await expect.element(button("Search")).not.toBeInTheDocument();
  expect(asked).toEqual([]);
  screen.signIn();
  await expect.element(button(/^Order 1, REP-1, Closed.*Ben Adler$/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await expect.element(button(/^Order 20,/)).toBeInTheDocument();
  button(/^Order 20,/)
    .element()
    .scrollIntoView();
  await expect.element(button(/^Order 25,/)).toBeInTheDocument();
  const filter = { isActive: true, completionStatus: "COMPLETE", searchString: "" };
  const sortOrder = { orderBy: "displayTimestamp", orderDirection: "DESC" };
  expect(asked).toMatchObject([
    { filter, sortOrder, first: 20 },
    { filter, sortOrder, first: 20, after: "20" },
  ]);

  await button("Search").click();
  await page.getByRole("searchbox").fill("Order 23");
  await expect.element(button(/^Order 1,/)).not.toBeInTheDocument();
  await expect.element(button(/^Order 23,/)).toBeVisible();
  screen.store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByRole("heading", { name: 'Closed work orders: "Order 23"' })).toBeVisible();
  // The search field comes back closed, so that no keyboard opens by itself.
  screen.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await expect.element(button("Search")).toBeVisible();
  await expect.element(button(/^Order 23,/)).toBeVisible();
  await button("Search").click();
  await expect.element(page.getByRole("searchbox")).toHaveValue("Order 23");
  await page.getByRole("searchbox").fill("Xylophone");
  await expect.element(page.getByRole("heading", { name: "No matches found." })).toBeVisible();
  screen.signOut();
  await expect.element(button("Log in with pin")).toBeVisible();
  screen.signIn(ana);
  await expect.element(button(/^Order 1,/)).toBeVisible();
});

test("a work order that was closed here is sent for whoever looks for it, and shows once the server has it", async () => {
  answers.allWorkOrderInstances = () => ({ edges: [], pageInfo: { hasNextPage: false } });
  const { signIn, store } = open();
  signIn();
  await expect.element(page.getByRole("heading", { name: "No closed work orders." })).toBeVisible();
  expect(store.actions).toContainEqual(syncUp());
  answers.allWorkOrderInstances = find;
  SyncSubscriptionRegistry.showSent(["WorkOrderInstance"]);
  await expect.element(button(/^Order 1,/)).toBeVisible();
});

test("the way back leads to the closed ones, not through all that was looked at beside them", async () => {
  const { signIn, store } = open();
  signIn();
  for (const order of ["Order 1", "Order 2"]) {
    await button(new RegExp(`^${order},`)).click();
    await expect.element(page.getByRole("heading", { name: order })).toBeVisible();
  }
  store.history.goBack();
  expect(store.history.location.pathname).toBe(PATH);
});

test("a closed work order shows its answers and takes none", async () => {
  await page.viewport(390, 844);
  const screen = open();
  screen.signIn();
  await button(/^Order 2,/).click();
  await expect.element(page.getByRole("heading", { name: "Order 2" })).toBeVisible();
  await expect.element(button("Repaired by Casco")).toBeVisible();
  await expect.element(page.getByText("Ask them for the invoice")).toBeVisible();
  const missing = button("Not uploaded yet, tap to retry");
  await expect.element(missing).toBeVisible();
  photo = { ...photo, fileURI: "http://localhost/photo.gif" };
  await screen.changeRows();
  await expect.element(missing).not.toBeInTheDocument();
  await expect.element(page.getByRole("textbox")).not.toBeInTheDocument();
  await expect.element(button("property menu button")).not.toBeInTheDocument();
  await expect.element(button("Close work order")).not.toBeInTheDocument();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Back button").click();
  await expect.element(button(/^Order 2,/)).toBeVisible();
  screen.store.history.push(`${PATH}/gone`);
  await expect.element(page.getByRole("heading", { name: "Sorry, record not found." })).toBeVisible();
});

test("what came after a work order was closed stands in the history of its item", async () => {
  const late = { id: "late", propertyText: "Luma", createTimestamp: 3000 };
  const asked = property("SHORT_ENTRY", "Repaired by", { instancePropertyHistory: [late] });
  const order = { ...orders[1], instanceProperties: [asked] };
  answers.allWorkOrderInstances = () => ({ edges: [{ node: order }], pageInfo: { hasNextPage: false } });
  answers.workOrderInstanceProperty = { ...asked, instance: order };
  const { signIn, store } = open(`${PATH}/order 2`);
  signIn();
  await button("Audit History Button").click();
  await expect.element(page.getByText("The work order was closed without this answer.")).toBeVisible();
  await expect.element(page.getByText("Luma")).toBeVisible();
  await button("Go back").click();
  await expect.element(page.getByRole("heading", { name: "Order 2" })).toBeVisible();
  store.history.goBack();
  expect(store.history.location.pathname).toBe(PATH);
});

test("a build that allows it has the server correct a closed work order", async () => {
  isChangeable = true;
  const changes: Fields[] = [];
  answers.updateWorkOrderInstanceProperty = ({ input }: { readonly input: Fields }) => {
    changes.push(input);
    return {
      workOrderInstanceProperty: property("SHORT_ENTRY", "Repaired by", { propertyText: input.property }),
    };
  };
  open(`${PATH}/order 2`).signIn(ben);
  const repairer = page.getByRole("textbox", { name: "Repaired by" });
  await repairer.fill("Luma");
  await userEvent.tab();
  await expect
    .poll(() => changes)
    .toMatchObject([{ id: toGlobalId("WorkOrderInstanceProperty", "Repaired by"), property: "Luma" }]);
  // The photo item has no button, since a photo taken here wouldn't reach the server.
  await expect.element(button("property menu button")).toBeVisible();
});

test("a failure and a missing connection are no empty history", async () => {
  answers.allWorkOrderInstances = failing("Too busy");
  open().signIn();
  await expect
    .element(page.getByRole("heading", { name: "The closed work orders could not be read" }))
    .toBeVisible();
  network.answer = () => Promise.reject(new TypeError("Failed to fetch"));
  await button("Retry").click();
  await expect
    .element(page.getByText("Closed work orders are shown when there is a connection."))
    .toBeVisible();
  network.answer = graphQLServer({ allWorkOrderInstances: find });
  await button("Retry").click();
  await expect.element(button(/^Order 1,/)).toBeVisible();
});
