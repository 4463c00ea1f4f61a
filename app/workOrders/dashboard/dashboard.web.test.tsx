/*
 * Runs the whole dashboard in a browser against a fake GraphQL server and uses it as a person
 * would, by the names of its buttons, checkboxes and headings. Twelve kitchens with five orders
 * each are the data; `answers` maps each root field to its reply, and tests replace entries to
 * record what is asked, to fail or to delay. `open` has to come before signing in, since it
 * creates the screen. Some tests look at the text shown, others at the filter sent, the actions
 * dispatched or the values stored.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { toGlobalId } from "../../core/globalId";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { type LocationCredentials, storeLocations, switchToLocation } from "../../state/auth/storedLocations";
import { failing, type Fields } from "../../testing/answers";
import { findFlaws } from "../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana, ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { WorkOrderDashboard } from "./WorkOrderDashboard";

const network = fakeNetwork();
let screen: TestScreen;
let answers: Record<string, unknown>;

/**
 * The ids are made from the numbers 1 to 12, so that Kitchen 1 and Kitchen 2 are the locations "1"
 * and "2" that `open` puts on the device.
 */
const kitchens = Array.from({ length: 12 }, (_, at) => ({
  id: toGlobalId("Location", `${at + 1}`),
  name: `Kitchen ${at + 1}`,
}));
const PER_KITCHEN = 5;
/**
 * Makes 60 orders, ten more than the dashboard's page of 50, so a second page is needed. The space
 * and the "=" in the ids show whether paths are encoded.
 */
const orders = kitchens.flatMap((location, kitchen) =>
  Array.from({ length: PER_KITCHEN }, (_, at) => ({
    id: `order ${kitchen + 1}.${at + 1}=`,
    name: `Oven ${kitchen + 1}.${at + 1}`,
    location,
  })),
);

interface Asked {
  readonly first?: number;
  readonly after?: string;
  readonly filter: { readonly locationIds?: readonly string[] | null };
}

const connection = (nodes: readonly Fields[]) => ({ edges: nodes.map((node) => ({ node })) });

/**
 * Pages as a server would, with the offset as cursor. For `first` 50 it returns orders 0 to 49, a
 * next page since 50 < 60, and the cursor "50"; asked again after "50" it returns the last ten and
 * no next page. The total is taken before slicing. A null or absent `locationIds` lets everything
 * through.
 */
const findOrders = ({ first = 100, after, filter: { locationIds } }: Asked) => {
  const found = orders.filter(({ location }) => locationIds?.includes(location.id) ?? true);
  const start = Number(after ?? 0);
  const end = start + first;
  const pageInfo = { totalCount: found.length, hasNextPage: end < found.length, endCursor: `${end}` };
  return { ...connection(found.slice(start, end)), pageInfo };
};

/**
 * The device is at location "1" and also has credentials for "2". Orders in Kitchen 1 are
 * therefore here, those in Kitchen 2 are one switch away, and those in the other kitchens are out
 * of reach.
 */
const open = () => {
  screen = drawScreen(<WorkOrderDashboard />, { path: "/home/workOrderDashboard" });
  screen.store.dispatch(deviceAuthResponse({ locationId: "1" }));
  screen.store.dispatch(
    storeLocations(["1", "2"].map((locationId) => ({ locationId }) as LocationCredentials)),
  );
};
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Without `exact`, a name also matches as part of a longer one: "Kitchen 1" would find "Kitchen
 * 10" as well.
 */
const checkbox = (name: string) => page.getByRole("checkbox", { name, exact: true });
const heading = (name: string | RegExp) => page.getByRole("heading", { name });
/**
 * A locator looks the page up anew at each use, so this one constant serves all tests.
 */
const cards = button(/^Oven/);

beforeEach(async () => {
  await page.viewport(1280, 800);
  // Filters are kept in this store, so those chosen in one test would otherwise narrow the list in
  // the next.
  await keyValue.clear();
  const option = { id: "option", parentId: "urgent", value: "Urgent" };
  const property = { optionSet: { itemOptions: [option] } };
  answers = {
    allWorkOrderInstances: findOrders,
    allLocations: connection(kitchens),
    allWorkOrderPeople: connection([ana, ben]),
    allWorkOrderTemplates: connection([{ id: "repair", name: "Repair", priorityTemplateProperty: property }]),
  };
  // Reads `answers` at each request, which is why a test can replace an entry at any time, even
  // while the dashboard is open.
  network.answer = (request) => graphQLServer(answers)(request);
});

test("who picks three of twelve locations sees as many cards as are counted, also the next time", async () => {
  open();
  screen.signIn();
  await expect.element(page.getByText("Showing 60 of 60")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  // Scrolls to the second page.
  const scrollOn = () => {
    // Each poll scrolls to the last card loaded so far and returns its label, until that card is
    // Oven 12.5, the sixtieth order. The first page ends with Oven 10.5.
    const last = cards.elements().at(-1);
    last?.scrollIntoView();
    return last?.ariaLabel;
  };
  await expect.poll(scrollOn).toMatch(/^Oven 12.5,/);

  await button("Locations: All locations").click();
  for (const name of ["Kitchen 3", "Kitchen 7", "Kitchen 12"]) await checkbox(name).click();
  await button("Apply").click();
  // Three kitchens with five orders each make 15. The 60 stays, since the query for the total
  // doesn't take the chosen locations.
  await expect.element(page.getByText("Showing 15 of 60")).toBeVisible();
  await expect.element(button(/^Oven 12.5, Kitchen 12, No deadline$/)).toBeInTheDocument();
  expect(cards.elements()).toHaveLength(15);

  // Each person has their own filters.
  screen.signIn(ben);
  await expect.element(page.getByText("Showing 60 of 60")).toBeVisible();
  // Closing the screen drops the state of the components, so the three locations seen afterwards
  // have to come from the store.
  screen.close();
  open();
  screen.signIn();
  await expect.element(button("Locations: (3) Locations")).toBeVisible();
  await expect.element(page.getByText("Showing 15 of 60")).toBeVisible();
});

test("people, types and priorities are asked for as they were chosen", async () => {
  const asked: Fields[] = [];
  // The comma first records the filter and then returns the usual answer, so the dashboard works
  // on while its questions are collected.
  answers.allWorkOrderInstances = (args: Asked) => (asked.push(args.filter), findOrders(args));
  open();
  screen.signIn();
  await button("Assign to: All people").click();
  // Ticked from the start, because `includeUnassigned` is true in the initial filters. Unticking
  // it and choosing one person gives `isAssigned: true` below.
  await expect.element(checkbox("Unassigned")).toBeChecked();
  await checkbox("Unassigned").click();
  await checkbox("Ana Ruiz").click();
  await button("Apply").click();
  await expect.element(button("Assign to: Assigned to Me")).toBeVisible();
  await button("Priorities: All priorities").click();
  await checkbox("URGENT").click();
  await button("Apply").click();
  await expect.element(button("Priorities: URGENT")).toBeVisible();
  await button("Types: All types").click();
  await checkbox("Repair").click();
  await button("Apply").click();
  await expect.element(button("Types: Repair")).toBeVisible();
  // The text of a chip can change before the request with the new filter arrives, hence the
  // waiting.
  await vi.waitFor(() =>
    expect(asked.at(-1)).toMatchObject({
      assignedPersonIds: [ana.id],
      isAssigned: true,
      priorityItemOptionParentIds: ["urgent"],
      templateIds: ["repair"],
      locationIds: null,
    }),
  );
  // There is no filter for statuses, since no template has any.
  await expect.element(button(/^Statuses/)).not.toBeInTheDocument();
});

test("who ticks all people and priorities also sees what has none", async () => {
  // Just two priorities, so that ticking both means ticking all of them.
  const itemOptions = ["High", "Low"].map((value) => ({ id: value, parentId: value, value }));
  const priorityTemplateProperty = { optionSet: { itemOptions } };
  answers.allWorkOrderTemplates = connection([{ id: "repair", name: "Repair", priorityTemplateProperty }]);
  const asked: Fields[] = [];
  answers.allWorkOrderInstances = (args: Asked) => (asked.push(args.filter), findOrders(args));
  open();
  screen.signIn();
  for (const [chip, ...choices] of [
    ["Assign to: All people", "Ana Ruiz", "Ben Adler"],
    ["Priorities: All priorities", "HIGH", "LOW"],
    ["Types: All types", "Repair"],
  ] as const) {
    await button(chip).click();
    for (const name of choices) await checkbox(name).click();
    await button("Apply").click();
  }
  // The type is chosen last, so the first request that carries it also carries the choices of
  // people and priorities, which can then be compared without waiting. The only type there is
  // stays a filter, unlike the full sets below.
  await vi.waitFor(() => expect(asked.at(-1)).toMatchObject({ templateIds: ["repair"] }));
  expect(asked.at(-1)).toMatchObject({
    assignedPersonIds: null,
    isAssigned: null,
    priorityItemOptionParentIds: [],
  });
  // All but "Unassigned" is a choice of its own.
  await button("Assign to: All people").click();
  // The earlier choice of everybody was stored as no filter, so the drawer starts with
  // "Unassigned" ticked and both people unticked. These clicks turn all three around.
  for (const name of ["Unassigned", "Ana Ruiz", "Ben Adler"]) await checkbox(name).click();
  await button("Apply").click();
  await vi.waitFor(() =>
    expect(asked.at(-1)).toMatchObject({ assignedPersonIds: [ana.id, ben.id], isAssigned: true }),
  );
});

test("a card opens its work order here, at another location of this device, or says where it is", async () => {
  open();
  screen.signIn();
  await button(/^Oven 3.1,/).click();
  await expect.element(page.getByText(/^This work order is in Kitchen 3\./)).toBeVisible();
  await button("OK, got it").click();

  const isSwitched = () => screen.store.actions.some(switchToLocation.match);
  const path = "/workOrders/workOrderInstances/order%202.1%3D";
  // Fails one write only. The first write on the way to another location is the flag for the sync,
  // so the failure comes before the route is stored and before the switch.
  vi.spyOn(keyValue, "set").mockRejectedValueOnce(new Error("The disk is full"));
  await button(/^Oven 2.1,/).click();
  await expect.element(page.getByText(/^This could not be opened/)).toBeVisible();
  expect(isSwitched()).toBe(false);
  await button(/^Oven 2.1,/).click();
  // Both values are stored before the switch is dispatched, so once the action is there they can
  // be read without waiting.
  await vi.waitFor(() => expect(isSwitched()).toBe(true));
  expect(screen.store.actions).toContainEqual(switchToLocation("2"));
  expect(await keyValue.get(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP)).toBe("true");
  expect(await keyValue.get(STORAGE_KEY.NAVIGATION)).toBe(path);

  // Kitchen 1 is the location the device is at, so the route changes at once, without a switch.
  await button(/^Oven 1.1,/).click();
  expect(screen.store.history.location.pathname).toBe("/workOrders/workOrderInstances/order%201.1%3D");
});

test("nobody signed in, no connection, a failure and no work order each look as what they are", async () => {
  const { answer } = network;
  // `fetch` rejects with a TypeError when it can't reach the network, unlike for an answer with an
  // error status.
  network.answer = async () => Promise.reject(new TypeError("Failed to fetch"));
  open();
  await expect.element(heading(/^Log in to see/)).toBeVisible();
  // The queries belong to a component that is mounted only for a signed-in person, so nothing may
  // be asked before.
  expect(network.requests).toEqual([]);
  screen.signIn();
  await expect.element(heading("You're offline")).toBeVisible();

  network.answer = answer;
  Object.assign(answers, { allWorkOrderInstances: failing("Too busy"), allLocations: failing("Too busy") });
  await button("Retry").click();
  await expect.element(heading("Something went wrong")).toBeVisible();

  answers.allWorkOrderInstances = { edges: [], pageInfo: { totalCount: 0, hasNextPage: false } };
  await button("Retry").click();
  await expect.element(heading("No work orders in progress.")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
});

test("choices that could not be loaded are no empty drawer", async () => {
  const { allLocations } = answers;
  answers.allLocations = failing("Too busy");
  open();
  screen.signIn();
  await button("Locations: All locations").click();
  await expect.element(page.getByText("The choices could not be loaded.")).toBeVisible();
  // The promise stays open until the test resolves it, which holds the loading state long enough
  // to see the disabled button.
  const { promise, resolve } = Promise.withResolvers<unknown>();
  answers.allLocations = () => promise;
  await button("Retry").click();
  await expect.element(button("Locations: All locations")).toBeDisabled();
  resolve(allLocations);
  await button("Locations: All locations").click();
  await expect.element(checkbox("Kitchen 12")).toBeVisible();
});

test("a status that no template has any more can still be taken out", async () => {
  // Stores a single field. The others are filled in from the initial filters when the entry is
  // read.
  const stored = { [ana.id]: { statusItemOptionParentIds: ["gone"] } };
  await keyValue.set(STORAGE_KEY.WORK_ORDER_FILTER_BY_USER, JSON.stringify(stored));
  open();
  screen.signIn(ana);
  await button("Statuses: (1) Statuses").click();
  // Nothing is ticked in the drawer, and applying that is enough to empty the filter and remove
  // its chip.
  await button("Apply").click();
  await expect.element(button(/^Statuses:/)).not.toBeInTheDocument();
});
