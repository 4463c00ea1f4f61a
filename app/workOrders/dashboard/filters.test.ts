/*
 * Checks the filters against a local server with demo data, and the helpers for options on their
 * own. The setup runs once while the module loads and in this order: the server starts, a person
 * signs in, and eight more locations get an order each. `orders` repeats in plain objects what the
 * server should hold, so each case can work out the expected titles with a simple predicate and
 * compare them with the server's answer.
 */
import { expect, test } from "vitest";
import { workOrders } from "../../../server/demo/content/workOrders";
import { personIdOf, locationIdOf, templateIdOf } from "../../../server/demo/location";
import { createWriter } from "../../../server/demo/rows";
import { toGlobalId } from "../../core/globalId";
import { ListTemplate, ListType, WorkOrderInstance } from "../../database/entities";
import { driveClock, MORNING } from "../../testing/clock";
import { startLocalServer } from "../../testing/localServer.node";
import { idOf } from "../../testing/people";
import { signInPerson } from "../../testing/signInPerson.node";
import { type DashboardFilters, getInstancesFilter, initialFilters } from "./filters";
import {
  getPriorityOrStatusOptions,
  getSelectedGroups,
  getSelectedItemOptionIds,
  getSelectionText,
  sortBySelectedOptions,
} from "./options";

driveClock();
const server = await startLocalServer({ clock: { now: () => MORNING } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));

interface Known {
  readonly title: string;
  readonly place: string;
  readonly template: string;
  readonly assignedTo?: string;
}

/** Eight kitchens beside the demo's four, each with a cold oven. */
const ovens = Array.from({ length: 8 }, (_, at): Known => {
  const place = `Kitchen ${at + 5}`;
  const [company] = server.registry.locations();
  if (!company) throw new Error("There is no company");
  // Copies an existing location for the fields that don't matter here, and replaces those that
  // tell locations apart.
  server.registry.addLocation({ ...company, id: locationIdOf(place), name: place, authCode: place });
  const order = { title: `Oven of kitchen ${at + 5} is cold`, place, template: "Equipment repair" };
  // Each location has its own database, so the template is written to each one before the order
  // that refers to it by `listId`.
  const write = createWriter(server.database(locationIdOf(place)));
  const listId = templateIdOf({ title: order.template });
  write(ListTemplate, { id: listId, listType: ListType.WorkOrder, shareAll: 1 });
  write(WorkOrderInstance, {
    id: idOf(place),
    locationId: locationIdOf(place),
    listId,
    instanceTitle: order.title,
    displayTime: MORNING / 1000,
  });
  return order;
});
/**
 * Leaves out closed orders, as the dashboard's fixed filter does. The ovens have no `assignedTo`
 * and so count as assigned to nobody.
 */
const orders: readonly Known[] = [...workOrders.filter(({ closedBy }) => !closedBy), ...ovens];

const personId = (name: string) => toGlobalId("Person", personIdOf(name));
const marcus = personId("Marcus Bell");
const threePlaces = ["Old Mill Kitchen", "Kitchen 7", "Kitchen 11"];

// Each row holds a name, the changes to the initial filters and a predicate for the expected
// orders. Leaving out the unassigned without choosing a person filters nothing, because
// `isAssigned` is then null.
test.each<[string, Partial<DashboardFilters>, (order: Known) => boolean]>([
  ["nothing", {}, () => true],
  [
    "three of twelve locations",
    { locationIds: threePlaces.map((name) => toGlobalId("Location", locationIdOf(name))) },
    ({ place }) => threePlaces.includes(place),
  ],
  [
    "a type",
    { templateIds: [toGlobalId("WorkOrderTemplate", templateIdOf({ title: "Pest sighting" }))] },
    ({ template }) => template === "Pest sighting",
  ],
  ['neither people nor "Unassigned"', { includeUnassigned: false }, () => true],
  [
    "a person",
    { assignedPersonIds: [marcus], includeUnassigned: false },
    ({ assignedTo }) => assignedTo === "Marcus Bell",
  ],
  [
    "a person, and what nobody is to do",
    { assignedPersonIds: [marcus] },
    ({ assignedTo }) => !assignedTo || assignedTo === "Marcus Bell",
  ],
])("who chooses %s sees and counts just that", async (_, filters, isWanted) => {
  const { data, errors } = await maria.ask(
    `query Dashboard($filter: WorkOrderInstancesFilter) { allWorkOrderInstances(filter: $filter, first: 50) {
      edges { node { name } } pageInfo { totalCount } } }`,
    { filter: getInstancesFilter({ ...initialFilters, ...filters }) },
  );
  expect(errors).toBeUndefined();
  const wanted = orders.filter(isWanted).map(({ title }) => title);
  // Two empty lists would be equal, so a case that matches nothing would pass without proving
  // anything.
  expect(wanted.length).toBeGreaterThan(0);
  const { edges, pageInfo } = (data ?? {}).allWorkOrderInstances as {
    readonly edges: readonly { readonly node: { readonly name: string } }[];
    readonly pageInfo: object;
  };
  // Sorts both sides, since this test is about which orders come back and not about their order.
  expect(edges.map(({ node }) => node.name).toSorted()).toEqual(wanted.toSorted());
  expect(pageInfo).toEqual({ totalCount: wanted.length });
});

/**
 * The ids are the first letters "p", "A" and "f", case included.
 */
const fruits = ["pear", "Apple", "fig"].map((label) => ({ id: label[0] ?? "", label }));
const texts = { all: "All", getCount: (count: number) => `(${count})` };

// Rows without `options` use the three fruits. Three chosen of three is "All"; two of three is a
// count. One choice without loaded options gives an empty text, as its name isn't known yet.
test.each([
  { selected: [], text: "All" },
  { selected: ["f"], text: "fig" },
  { selected: ["f", "p"], text: "(2)" },
  { selected: ["f", "p", "A"], text: "All" },
  // A chosen option that no longer exists still filters.
  { selected: ["x"], text: "(1)" },
  // The options have not been loaded yet.
  { options: [], selected: ["f"], text: "" },
  { options: [], selected: ["f", "p"], text: "(2)" },
])("$selected of $options.length is called $text", ({ options = fruits, selected, text }) => {
  expect(getSelectionText(options, selected, texts)).toBe(text);
});

test("what is chosen stands first, each part by name", () => {
  // The order of the chosen ids doesn't matter: "p" comes before "f" here, but fig still stands
  // before pear.
  const sorted = sortBySelectedOptions(fruits, ["p", "f"]);
  expect(sorted.map(({ label }) => label)).toEqual(["fig", "pear", "Apple"]);
});

test("priorities that are called the same in several templates are one choice", () => {
  const withOptions = (...options: readonly (readonly [parentId: string, value: string | null])[]) => ({
    priorityTemplateProperty: {
      optionSet: { itemOptions: options.map(([parentId, value]) => ({ parentId, value })) },
    },
  });
  // "High", "HIGH" and "high" fall together under "HIGH", where the id "1" occurs twice but is
  // kept once. The option without a value and the template without priorities add nothing.
  const groups = getPriorityOrStatusOptions(
    [
      withOptions(["1", "High"], ["2", "low"]),
      withOptions(["3", "HIGH"], ["1", "high"], ["4", null]),
      { priorityTemplateProperty: null },
    ],
    "priorityTemplateProperty",
  );
  expect([...groups]).toEqual([
    ["HIGH", ["1", "3"]],
    ["LOW", ["2"]],
  ]);
  // The ids follow the order of the names asked for, and a name without a group adds none. In the
  // other direction one id is enough: "3" selects "HIGH" although "1" isn't chosen.
  expect(getSelectedItemOptionIds(groups, ["LOW", "HIGH", "GONE"])).toEqual(["2", "1", "3"]);
  expect(getSelectedGroups(groups, ["3"])).toEqual(["HIGH"]);
});
