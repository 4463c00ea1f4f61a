/*
 * Drives the gateway pages in a browser through the whole Sensors screen, with a faked network and
 * a clock that the tests move. A test sets what the server answers, opens a path as some person
 * and works by roles and labels as a user would. It then checks what is visible and, for changes,
 * what was sent. The answers can be replaced in the middle of a test, which is how a server that
 * fails, recovers or has new data is played.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { getPersonRights } from "../../../state/auth/permissions";
import { updateSyncItem } from "../../../state/syncInfo";
import { failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { GATEWAYS, getHubDetailsRoute, HUBS_PATH, SENSORS_PATH } from "../../paths";
import Sensors from "../Sensors";

const time = driveClock();
const network = fakeNetwork();
const { sensorsPermissions: noRights } = getPersonRights(ana);
/**
 * Starts from a person's own rights and switches on the three that these pages ask about: to view,
 * to add or replace, and to rename.
 */
const sensorsPermissions = { ...noRights, view: true, addOrReplaceDevices: true, renameDevices: true };
const manager = { ...ana, roles: [{ id: "manager", sensorsPermissions }] };
/**
 * Has reported and has no LoRa id, so the page treats it as a connected Bluetooth gateway. Tests
 * spread it and change only what they are about.
 */
const dock = { id: "dock", name: "Dock", isActive: true, authTimestamp: 1_700_000_000, macAddress: "aa:bb" };

let answers: Record<string, unknown>;
let screen: TestScreen;

beforeEach(() => {
  // Made anew for each test, so answers changed by one don't reach the next.
  answers = {
    sensorHubs: [dock, { ...dock, id: "old", name: "Old", isActive: false }],
    // Only one gateway is known. For another id the answer is null, which the details page shows
    // as still connecting; the last test needs that for the gateway it adds.
    sensorHub: ({ id }: { id: string }) => (id === "dock" ? dock : null),
  };
  // Reads answers at each request and not once, so a test may set a field or replace it after the
  // screen is drawn.
  network.answer = (request) => graphQLServer(answers)(request);
});

/**
 * The path is pushed on top of the dashboard's, and only then does the person sign in, so the
 * pages first open with that person's rights.
 */
const open = (path: string, person: typeof ana = manager) => {
  screen = drawScreen(<Sensors />, { path: SENSORS_PATH });
  screen.store.history.push(path);
  screen.signIn(person);
};
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
const heading = (name: string) => page.getByRole("heading", { name });
const pathname = () => screen.store.history.location.pathname;
/**
 * Finds the requests by the name of the mutation in the query text, in the order they were sent.
 * clientMutationId and mode are removed, so a test compares only the fields it is about.
 */
const inputsOf = (mutation: string) =>
  network.requests
    .filter(({ body }) => String(body.query).includes(mutation))
    .map(({ body: { variables } }) => {
      const {
        clientMutationId: _id,
        mode: _mode,
        ...input
      } = (variables as { input: object }).input as Record<string, unknown>;
      return input;
    });

test("a gateway of the list is renamed, and keeps what was typed when that fails", async () => {
  open(HUBS_PATH);
  await expect.element(page.getByText("Old")).not.toBeInTheDocument();
  // The row also holds the type and the time of the last report, so only the beginning of its name
  // is matched.
  await page.getByRole("button", { name: /^Dock/ }).click();
  await expect.element(page.getByText("aa:bb")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  answers.updateSensorHubName = failing("No");
  await button("Edit name").click();
  // A name of nothing but spaces must not be saved.
  await field("Display Name").fill(" ");
  await expect.element(button("Save")).toBeDisabled();
  // The spaces around the name show both sides of the trimming: they are still in the field after
  // the failure, but in neither request.
  await field("Display Name").fill(" Back door ");
  await button("Save").click();
  await expect.element(page.getByText("The name could not be saved. It is still here.")).toBeVisible();
  await expect.element(field("Display Name")).toHaveValue(" Back door ");

  answers.updateSensorHubName = { sensorHub: { id: "dock", name: "Back door" } };
  // The stored gateway has to change along with the answer to the mutation. Otherwise a new run of
  // the query would bring back the old name.
  answers.sensorHub = { ...dock, name: "Back door" };
  await button("Save").click();
  await expect.element(heading("Back door")).toBeVisible();
  // Two entries, as the failed attempt was sent as well.
  expect(inputsOf("updateSensorHubName")).toEqual([
    { id: "dock", name: "Back door" },
    { id: "dock", name: "Back door" },
  ]);
  await button("Back button").click();
  await expect.element(heading("Gateways")).toBeVisible();
});

test("a gateway that could not be deleted stays on the screen", async () => {
  open(getHubDetailsRoute("dock", "Dock", ""));
  // With null as the answer the deletion counts as failed.
  answers.deactivateSensorHub = null;
  // Two things are called Delete: the entry of the menu and the button that confirms. Their roles
  // tell them apart.
  const askToDelete = async () => {
    await button("Open menu").click();
    await page.getByRole("menuitem", { name: "Delete" }).click();
    await button("Delete").click();
  };
  await askToDelete();
  await expect.element(page.getByText("The gateway could not be deleted. It still works.")).toBeVisible();
  await expect.element(heading("Dock")).toBeVisible();
  // The details are a view within the path of the list, so the path alone shows only that nobody
  // was taken to the dashboard. The heading shows that the gateway is still open.
  expect(pathname()).toBe(HUBS_PATH);

  answers.deactivateSensorHub = { sensorHub: { id: "dock" } };
  await askToDelete();
  // This route counts as coming from the dashboard, so after the deletion the way back skips the
  // list.
  await expect.poll(pathname).toBe(SENSORS_PATH);
  expect(inputsOf("deactivateSensorHub")).toEqual([{ sensorHubId: "dock" }, { sensorHubId: "dock" }]);
});

test("what somebody else does to a gateway shows", async () => {
  open(getHubDetailsRoute("dock", "Dock", ""));
  await expect.element(page.getByText("aa:bb")).toBeVisible();
  answers.sensorHub = { ...dock, name: "Back door" };
  await screen.changeRows();
  await expect.element(heading("Back door")).toBeVisible();
  // A deletion by somebody else arrives as a record with isActive false, not as a missing one. The
  // page then says so and withdraws its actions.
  answers.sensorHub = { ...dock, isActive: false };
  await screen.changeRows();
  await expect.element(page.getByText("This gateway is no longer here.")).toBeVisible();
  await expect.element(button("Edit name")).not.toBeInTheDocument();
  await expect.element(button("Open menu")).not.toBeInTheDocument();
});

test("what a person has no right to is not offered, and ends when they come", async () => {
  open(getHubDetailsRoute("dock", "Dock", ""));
  await button("Edit name").click();
  await expect.element(heading("Edit Gateway")).toBeVisible();
  // The second person has no right to view. Signing in must end the change that the first one had
  // begun and hide both actions.
  screen.signIn(ben);
  await expect.element(heading("Dock")).toBeVisible();
  await expect.element(page.getByText("You do not have permission to view Sensors.")).toBeVisible();
  await expect.element(button("Edit name")).not.toBeInTheDocument();
  await expect.element(button("Open menu")).not.toBeInTheDocument();
  // The rights are followed while the page is open: the action returns without the page being
  // opened again.
  screen.signIn(manager);
  await expect.element(button("Edit name")).toBeVisible();
});

test("what somebody types waits for them, and the next person finds the name as it is", async () => {
  open(getHubDetailsRoute("dock", "Dock", ""));
  const change = async () => {
    await button("Edit name").click();
    return expect.element(field("Display Name"));
  };
  await (await change()).toHaveValue("Dock");
  await field("Display Name").fill("Back door");
  screen.signOut();
  await time.advance(0);
  // This person gets the same roles, so a difference in the field can only come from who is signed
  // in and not from a missing right.
  screen.signIn({ ...ben, roles: manager.roles });
  await expect.poll(pathname).toBe(SENSORS_PATH);
  screen.store.history.push(getHubDetailsRoute("dock", "Dock", ""));
  // The text typed by the first person must not show up for the second, who finds the stored name.
  await (await change()).toHaveValue("Dock");
  screen.signOut();
  await time.advance(0);
  screen.signIn(manager);
  // The first person is back in the form without pressing anything, and the text is still there.
  await expect.element(field("Display Name")).toHaveValue("Back door");
});

const disconnect = { readingType: "DISCONNECT", isActive: true };

// Each row changes the gateway in one way. No report yet gives the connecting notice, a lasting
// disconnect event gives the disconnected one, and the same event with an endTimestamp gives none.
// The LoRa id in the second row also turns the type from Bluetooth to LoRa.
test.each([
  ["that is new", { authTimestamp: null }, "Gateway Connecting", "Bluetooth"],
  ["that is silent", { loRaNodeId: "0080", scenarioEvents: [disconnect] }, "Gateway Disconnected", "LoRa"],
  ["that is back", { scenarioEvents: [{ ...disconnect, endTimestamp: 9 }] }, null, "Bluetooth"],
])("the page of a gateway %s", async (_, changes, notice, type) => {
  answers.sensorHub = { ...dock, ...changes };
  open(getHubDetailsRoute("dock", "Dock", ""));
  await expect.element(page.getByText(type, { exact: true })).toBeVisible();
  // The pattern covers the connecting, connected and disconnected notices at once. The connected
  // one must be absent too, as this page never saw the gateway wait.
  if (notice) await expect.element(heading(notice)).toBeVisible();
  else await expect.element(page.getByText(/^Gateway (Conn|Disc)/)).not.toBeInTheDocument();
});

// Follows one gateway through a label without an id, a refusal, a lost connection and a successful
// save. The details page then has to notice by itself that the gateway has connected.
test("a LoRaWAN gateway is added by its label; a refusal says why, and nothing typed is lost", async () => {
  open(GATEWAYS.ADD_LORA_GATEWAY);
  await expect.element(button("Install Finished")).toBeDisabled();
  await field("Name").fill("Cellar");
  // The camera of the tests shows another kind of label.
  await button("Scan the label").click();
  await expect.element(page.getByText(/^There is no ID on that label/)).toBeVisible();
  await field("ID").fill("0080000000a01234");
  expect(await findFlaws(screen.place)).toEqual([]);

  answers.createLoRaGateway = failing("It belongs to another company");
  await button("Install Finished").click();
  await expect.element(page.getByText(/already been configured for another company/)).toBeVisible();
  await button("OK").click();

  screen.store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText("You're offline")).toBeVisible();
  // Going offline takes the form off the screen, but its text must still count as unsaved, or it
  // could be lost without a question.
  await expect.poll(() => screen.store.history.unsaved.isThere()).toBe(true);
  screen.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await expect.element(field("Name")).toHaveValue("Cellar");

  answers.createLoRaGateway = { sensorHub: { id: "cellar", name: "Cellar" } };
  await button("Install Finished").click();
  await expect.element(heading("Gateway Connecting")).toBeVisible();
  // Only the last request is compared, since the refused one was sent before it.
  expect(inputsOf("createLoRaGateway").at(-1)).toEqual({ name: "Cellar", loRaNodeId: "0080000000a01234" });

  // The gateway now exists under the new id and has reported. Nothing announces that, so only the
  // repeated question can find it, and the clock moves by exactly one interval of 15 seconds.
  answers.sensorHub = { ...dock, id: "cellar" };
  await time.advance(15_000);
  // This notice appears only because the same page saw the gateway without a report before.
  await expect.element(heading("Gateway Connected")).toBeVisible();
  // The way back leads to the dashboard and not to the form that was sent.
  await button("Back button").click();
  expect(pathname()).toBe(SENSORS_PATH);
});
