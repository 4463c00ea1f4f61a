/*
 * Runs the queries and mutations for work orders against a local server, signed in as one person.
 * Many expected counts and names are worked out from the demo content, so they follow when that
 * changes. Rows that the server announces to devices are gathered in one list for the whole run.
 * The server and its database are shared, and some tests write to them, so what an earlier test
 * stored is still there for a later one.
 */
import { expect, test } from "vitest";
import { getId, toGlobalId } from "../../app/core/globalId";
import type { TableRows } from "../../app/http/syncHttpClient";
import { rowsOfTable } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { writeMutation } from "../../app/testing/writeMutation";
import { places } from "../demo/content/places";
import { workOrders } from "../demo/content/workOrders";
import { personIdOf } from "../demo/location";

const now = new Date(2026, 2, 12, 18, 30).getTime();
/**
 * Fills up over all tests. One of them expects a single announced row of
 * WorkOrderInstanceProperty, so no test before it may change another.
 */
const announced: TableRows[] = [];

const server = await startLocalServer({
  clock: { now: () => now },
  // push returns the new length, which void discards.
  onRows: (updates) => void announced.push(...updates),
});
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));
/**
 * Sorted, because it is compared with names that are sorted by the server or by the test.
 */
const placeNames = places.map(({ name }) => name).toSorted();

/**
 * The fields sit in a fragment on Query, which uses the variables of the operation around it. So
 * this also tests that the server resolves fragments at the top level.
 */
const DASHBOARD = `query Dashboard($filter: WorkOrderInstancesFilter, $first: Int, $after: String) {
  ...Cards_query }
  fragment Cards_query on Query {
    allWorkOrderInstances(filter: $filter, first: $first, after: $after,
      sortOrder: { orderBy: "displayTimestamp", orderDirection: "DESC" }) {
      edges { node { name location { name } priority { value } template { referenceName } } }
      pageInfo { totalCount hasNextPage endCursor } } }`;

interface Page {
  readonly edges: readonly {
    readonly node: { readonly name: string; readonly location: { readonly name: string } };
  }[];
  readonly pageInfo: {
    readonly totalCount: number;
    readonly hasNextPage: boolean;
    readonly endCursor: string;
  };
}

/**
 * Without a page, neither first nor after is sent, and the answer is the whole list. Errors are
 * not checked here: a failed query shows when a test reads the missing page.
 */
const pageOf = async (filter: object, page: object = {}) =>
  (await maria.ask(DASHBOARD, { filter, ...page })).data?.allWorkOrderInstances as Page;

test("the dashboard pages through the open work orders of all locations, newest first", async () => {
  const open = { isActive: true, completionStatus: "INCOMPLETE" };
  const all = await pageOf(open);
  // A work order in the demo content is open as long as it has no closedBy.
  const totalCount = workOrders.filter(({ closedBy }) => !closedBy).length;
  expect(all.pageInfo).toMatchObject({ totalCount, hasNextPage: false });
  // Several work orders share a location, hence the set. Every place has to turn up in it, not
  // just the one where Maria is signed in.
  expect([...new Set(all.edges.map(({ node }) => node.location.name))].toSorted()).toEqual(placeNames);
  const first = await pageOf(open, { first: 4 });
  // Asks for more than can be left. Of 10 work orders, say, the first page takes 4 and this one
  // the other 6.
  const second = await pageOf(open, { first: totalCount, after: first.pageInfo.endCursor });
  expect(first.pageInfo).toMatchObject({ totalCount, hasNextPage: true });
  // Equal lists mean that nothing is repeated or skipped where the pages meet, and that both keep
  // the same order.
  expect([...first.edges, ...second.edges]).toEqual(all.edges);
});

test("finds by the options that templates offer for the priority", async () => {
  const { data } = await maria.ask(`{ allWorkOrderTemplates { edges { node {
    name priorityTemplateProperty { optionSet { itemOptions { parentId value } } } } } }
    allLocations(sortOrder: { orderBy: NAME, orderDirection: "ASC" }) { edges { node { name } } }
    allWorkOrderPeople(sortOrder: { orderBy: "firstName" }, first: 1) { edges { node { firstName } } } }`);
  // Lists must match in length and order, so this covers the sorting of the locations as well as
  // the limit of one person.
  expect(data).toMatchObject({
    allLocations: { edges: placeNames.map((name) => ({ node: { name } })) },
    allWorkOrderPeople: { edges: [{ node: { firstName: "Aiko" } }] },
  });
  const templates = data?.allWorkOrderTemplates as {
    edges: {
      node: {
        priorityTemplateProperty: { optionSet: { itemOptions: { parentId: string; value: string }[] } };
      };
    }[];
  };
  // The filter takes the parent ids of options and not their words. "Urgent" is an option in more
  // than one place, so its parent ids are gathered from all templates.
  const priorityItemOptionParentIds = templates.edges
    .flatMap(({ node }) => node.priorityTemplateProperty.optionSet.itemOptions)
    .filter(({ value }) => value === "Urgent")
    .map(({ parentId }) => parentId);
  const { edges } = await pageOf({ priorityItemOptionParentIds, completionStatus: "INCOMPLETE" });
  // The same choice made on the demo content, to compare with what the server found.
  const urgent = workOrders.filter(({ values, closedBy }) => values.Priority === "Urgent" && !closedBy);
  expect(edges).toHaveLength(urgent.length);
  expect(edges).toContainEqual({
    node: {
      name: "Back door does not lock",
      location: { name: "Old Mill Kitchen" },
      priority: { value: "Urgent" },
      template: { referenceName: "BLD" },
    },
  });
});

test("a value of a closed work order changes for every device, and the earlier one stays on record", async () => {
  // Looks the row up by the amount it holds, so this must run before the mutation replaces 312.5.
  const [property] = server.database().query(
    `SELECT property.id FROM WorkOrderInstanceProperty property
     JOIN ItemTemplate item ON item.id = itemTemplateId AND item.text = 'Cost ($)' WHERE resultDouble = 312.5`,
  );
  const id = toGlobalId("WorkOrderInstanceProperty", String(property?.id));
  const selection =
    "propertyDouble person { firstName } instancePropertyHistory { propertyDouble auditComment }";
  // The history must hold exactly one entry: the value before the change, with the comment that
  // came with the change.
  expect(
    await maria.mutate(`updateWorkOrderInstanceProperty { workOrderInstanceProperty { ${selection} } }`, {
      id,
      property: 298,
      auditComment: "Discount",
    }),
  ).toEqual({
    workOrderInstanceProperty: {
      propertyDouble: 298,
      person: { firstName: "Maria" },
      instancePropertyHistory: [{ propertyDouble: 312.5, auditComment: "Discount" }],
    },
  });
  // Asks again in a separate query, to see that the change was stored and that the work order
  // still has its time of completion.
  const history = "instancePropertyHistory { propertyDouble auditPerson { firstName } }";
  const asked = `{ workOrderInstanceProperty(id: "${id}") { instance { completionTimestamp } ${history} } }`;
  expect((await maria.ask(asked)).data).toMatchObject({
    workOrderInstanceProperty: {
      instance: { completionTimestamp: expect.any(Number) },
      instancePropertyHistory: [{ propertyDouble: 312.5, auditPerson: { firstName: "Maria" } }],
    },
  });
  // Syncing from 0 brings the rows from the very start, as for a device that has nothing yet.
  const { data } = await maria.device.syncDown(0, ["WorkOrderInstanceProperty"]);
  const rows = rowsOfTable(data, "WorkOrderInstanceProperty");
  expect(rows.find((row) => row.id === property?.id)).toMatchObject({ resultDouble: 298 });
  // Without its time a device could not tell it from an older row.
  expect(rowsOfTable(announced, "WorkOrderInstanceProperty")).toEqual([
    expect.objectContaining({ id: property?.id, resultDouble: 298, syncedTime: expect.any(Number) }),
  ]);
});

test("a note on what a work order asks leads to the answer there", async () => {
  // The search finds the work order by a word of its title, "Left fryer heats slowly".
  const { data } =
    await maria.ask(`{ allWorkOrderInstances(filter: { searchString: "fryer" }) { edges { node {
    instanceProperties { id templateProperty { name } } } } } }`);
  const found = data?.allWorkOrderInstances as
    | { edges: { node: { instanceProperties: { id: string; templateProperty: { name: string } }[] } }[] }
    | undefined;
  const place = found?.edges[0]?.node.instanceProperties.find(({ templateProperty }) =>
    templateProperty.name.startsWith("Where"),
  );
  // The plain id is the same under both type names, so it is unwrapped and wrapped again as an
  // ItemResult.
  const id = toGlobalId("ItemResult", getId(place?.id) ?? "");
  const answer = await maria.ask(`{ itemResult(id: "${id}") { completionTimestamp resultItemOption { value }
    itemTemplate { text } listInstance { instanceTitle listTemplate { title } } } }`);
  expect(answer.data?.itemResult).toMatchObject({
    resultItemOption: { value: "Hot line" },
    itemTemplate: { text: "Where is it?" },
    listInstance: { instanceTitle: "Left fryer heats slowly", listTemplate: { title: "Equipment repair" } },
  });
});

test("an e-mailed work order is on record with whom it went to", async () => {
  // Any work order will do, as long as its template allows e-mails.
  const [order] = server.database().query("SELECT id FROM WorkOrderInstance LIMIT 1");
  const instanceId = toGlobalId("WorkOrderInstance", String(order?.id));
  const send = (emailAddresses: readonly string[]) =>
    maria.mutate("createInstanceManualEmail { instanceManualEmail { id } }", { instanceId, emailAddresses });
  await send(["service@example.com"]);
  // The refused attempt must leave no record: the list below holds the first e-mail alone.
  await expect(send([])).rejects.toThrow("nobody");
  const history = `query History($ids: [ID!]) { allInstanceManualEmails(filter: { instanceIds: $ids }) {
    edges { node { createTimestamp sentByPerson { firstName } emailAddresses } } } }`;
  // The server's clock stands still, so the time is known exactly. It is in seconds.
  expect((await maria.ask(history, { ids: [instanceId] })).data).toEqual({
    allInstanceManualEmails: {
      edges: [
        {
          node: {
            createTimestamp: now / 1000,
            sentByPerson: { firstName: "Maria" },
            emailAddresses: ["service@example.com"],
          },
        },
      ],
    },
  });
  // An empty list of ids matches nothing. It does not count as a missing filter, which would match
  // everything.
  expect((await maria.ask(history, { ids: [] })).data).toEqual({ allInstanceManualEmails: { edges: [] } });
});

test("a work order is sent for a person alone, and only where its template allows it", async () => {
  const [order] = server.database().query("SELECT id, listId FROM WorkOrderInstance LIMIT 1");
  const instanceId = toGlobalId("WorkOrderInstance", String(order?.id));
  const input = { instanceId, emailAddresses: ["service@example.com"] };
  // The text and the name of the mutation are needed separately here, because the request goes out
  // without a signed-in person.
  const { name, text } = writeMutation("createInstanceManualEmail { instanceManualEmail { id } }");
  const refused = [{ message: "UNAUTHORIZED" }];
  // A refused mutation still answers, with null under its name and the error beside it.
  expect(await maria.askForNobody(text, { input })).toMatchObject({
    data: { [name]: null },
    errors: refused,
  });
  expect(await maria.askForNobody("{ allInstanceManualEmails { edges { node { id } } } }")).toMatchObject({
    errors: refused,
  });

  // Sets the permission directly in the database, so that the outcome does not hang on what the
  // demo content says.
  const allow = (isAllowed: number) =>
    server
      .database()
      .query(
        "UPDATE ListTemplate SET allowListInstanceManualEmails = ? WHERE id = ?",
        isAllowed,
        String(order?.listId),
      );
  const send = () => maria.mutate("createInstanceManualEmail { instanceManualEmail { id } }", input);
  // The two attempts differ in this flag alone. It is left at 1 afterwards.
  allow(0);
  await expect(send()).rejects.toThrow("not sent by e-mail");
  allow(1);
  expect(await send()).toMatchObject({ instanceManualEmail: { id: expect.any(String) } });
});

test("what only devices do is refused by name, and unknown fields are", async () => {
  // The message has to name the mutation, so that a caller can tell which one was refused.
  await expect(
    maria.mutate("clockOut { clockPunch { id } }", { id: "x", clockOutTimestamp: 1 }),
  ).rejects.toThrow('does not carry out "clockOut"');
  // A query reports its errors in the answer, whereas the mutation above rejects.
  expect((await maria.ask("{ shoes { size } }")).errors?.[0]?.message).toContain('"shoes"');
});

test("a device that names its location gets the work orders of no other", async () => {
  const mode = { mode: "LOCATION", id: toGlobalId("Location", maria.device.locationId) };
  const { data } = await maria.ask(
    `query Closed($mode: ModeInput) { allWorkOrderInstances(mode: $mode) { edges { node { location { name } } } } }`,
    { mode },
  );
  const found = data?.allWorkOrderInstances as Page | undefined;
  // Comparing sets also fails on an empty result, so finding no work orders at all does not pass.
  expect(new Set(found?.edges.map(({ node }) => node.location.name))).toEqual(
    new Set(["Harborside Kitchen"]),
  );
});
