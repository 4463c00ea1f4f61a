import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { mayDiscard } from "../components/useUnsaved";
import { toGlobalId } from "../core/globalId";
import { recentEntries } from "../core/logging";
import { dbManager } from "../database";
import { documentPrinting } from "../platform/documentPrinting";
import { type AskInTap, push } from "../platform/push";
import { updates } from "../platform/updates";
import { createUnsaved } from "../router";
import { deviceAuthResponse, DeviceMode } from "../state/auth/deviceAuth";
import { storeLocations } from "../state/auth/storedLocations";
import { setFeatureToggle } from "../state/featureToggles";
import { selectDevicePreferences } from "../state/settings/selectors";
import { updateSyncItem } from "../state/syncInfo";
import { failing } from "../testing/answers";
import { deferred } from "../testing/deferred";
import { fakeNetwork, graphQLServer } from "../testing/network";
import { ana, asManager, ben, idOf } from "../testing/people";
import { drawScreen } from "../testing/screen";
import { DisconnectLocationConfirmationModal } from "./components/about/ResetSettingsModal";
import Settings from "./screens/Settings";

const network = fakeNetwork();
const admin = asManager(ana);
const button = (name: string | RegExp) => page.getByRole("button", { name });
const toggle = (name: string) => page.getByRole("switch", { name });
const open = (path: string, answers = {}) => drawScreen(<Settings />, { path, answers });

test("each device and person has its own pages", async () => {
  const { store, signIn } = open("/settings");
  const titles = () =>
    button(/./)
      .all()
      .map((row) => row.element().textContent);
  await expect.poll(titles).toHaveLength(9);
  await expect.element(button(/^QR code/)).not.toBeInTheDocument();
  signIn(admin);
  await expect.element(button(/^QR code/)).toBeVisible();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Employee }));
  await expect.poll(titles).toHaveLength(4);
  await button(/^Notifications/).click();
  await button("Back button").click();
  expect(store.history.location.pathname).toBe("/settings");
});

test("where sensors have notification lights, admins find them here", async () => {
  const { store, signIn } = open("/settings");
  signIn(admin);
  await expect.element(button(/^QR code/)).toBeVisible();
  await expect.element(button(/^Notification Lights/)).not.toBeInTheDocument();
  store.dispatch(setFeatureToggle("TIME_TEMPERATURE", true));
  await button(/^Notification Lights/).click();
  const drawer = page.getByRole("dialog", { name: "Notification Lights" });
  await drawer.getByRole("button", { name: "Back button" }).click();
  await expect.element(drawer).not.toBeInTheDocument();
});

test("how a shared device works is for its admins to say", async () => {
  const { store, signIn } = open("/settings/timeclock");
  const advanced = () => selectDevicePreferences(store.getState()).advanced;
  await expect.element(page.getByText(/require Device Admin access/)).toBeVisible();
  await expect.element(toggle("Time clock on this device")).toBeDisabled();
  signIn(admin);
  await expect.element(page.getByText(/require Device Admin access/)).not.toBeInTheDocument();
  await toggle("Time clock on this device").click();
  await expect.element(toggle("Time clock on this device")).not.toBeChecked();
  await expect.element(toggle("Face detection")).not.toBeInTheDocument();
  await toggle("Photos").click();
  await toggle("Face detection").click();
  expect(advanced()).toMatchObject({
    timeclockOn: false,
    clockPicturesOn: true,
    faceDetectionOn: true,
    schedulingOn: true,
  });
});

test("a shared device may go without the schedule, and nobody's own does", async () => {
  const { store, signIn } = open("/settings/scheduling");
  signIn(admin);
  const schedule = toggle("Display Scheduling Tab");
  await schedule.click();
  await expect.element(schedule).not.toBeChecked();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await expect.element(schedule).toBeChecked();
  await expect.element(schedule).toBeDisabled();
});

test("support gets the device's data only from somebody who was asked", async () => {
  open("/settings/general");
  const question = page.getByRole("dialog", { name: "Send the database to support" });
  // No location is open here, so a database that should be sent can't be.
  const failure = page.getByText("The data could not be sent. It needs a connection.");
  await button("Send").click();
  await question.getByRole("button", { name: "Cancel" }).click();
  await expect.element(question).not.toBeInTheDocument();
  await expect.element(failure).not.toBeInTheDocument();
  await button("Send").click();
  await question.getByRole("button", { name: "Yes, continue" }).click();
  await expect.element(failure).toBeVisible();
});

test("people choose how they hear of their shifts", async () => {
  const person = { id: ana.id, schedulingPush: true, schedulingSMS: null };
  const screen = open("/settings/notifications/scheduling", { person });
  await expect.element(button("Log in with pin")).toBeVisible();
  screen.signIn();
  await expect.element(toggle("Push switch")).toBeChecked();
  screen.answers.updatePerson = { person: { ...person, schedulingSMS: true } };
  await toggle("Text switch").click();
  await expect.element(toggle("Text switch")).toBeChecked();
  expect(screen.writes).toMatchObject([{ name: "updatePerson", input: { id: ana.id, schedulingSMS: true } }]);
  screen.answers.updatePerson = failing("disk full");
  await toggle("Email switch").click();
  await expect.element(page.getByText("Your choice could not be saved.")).toBeVisible();
  await expect.element(toggle("Email switch")).not.toBeChecked();
});

test("a browser is asked for notifications when somebody wants them, and says why none come", async () => {
  let permission: ReturnType<AskInTap["permission"]> = "default";
  const answer = vi.fn(async () => {});
  const ask = () => {
    permission = "granted";
    return answer();
  };
  vi.spyOn(push, "inTap", "get").mockReturnValue({ permission: () => permission, ask });
  answer.mockRejectedValueOnce(new Error("no push service"));
  open("/settings/notifications");
  await button("Allow").click();
  await expect.element(page.getByText("Notifications can't reach this browser at the moment.")).toBeVisible();
  await button("Try again").click();
  await expect.element(page.getByText("Notifications come to this device from now on.")).toBeVisible();
  await expect.element(button("Allow")).not.toBeInTheDocument();
  permission = "denied";
  await button("Back button").click();
  await button(/^Notifications/).click();
  await expect.element(page.getByText(/^This browser blocks notifications/)).toBeVisible();
});

test("feedback waits for its author, and goes to nobody's log", async () => {
  const emails = [{ email: "old@kevra.example" }, { email: "ana@kevra.example", isPrimary: true }];
  const { signIn, signOut } = open("/settings/feedback", {
    person: { id: ana.id, emails, phoneNumbers: [{ number: 2075550110 }] },
  });
  const field = page.getByRole("textbox");
  signIn(ana);
  await expect.element(button("Send feedback")).toBeDisabled();
  await field.fill("More salt & pepper");
  signOut();
  await expect.element(button("Log in with pin")).toBeVisible();
  // Nobody else is asked about it.
  await button("Back button").click();
  await button(/^Feedback/).click();
  signIn(ben);
  await expect.element(field).toHaveValue("");
  await field.fill("Less salt");
  signIn(ana);
  await expect.element(field).toHaveValue("More salt & pepper");
  await button("Send feedback").click();
  network.answer = () => Response.json({});
  await button("Try again").click();
  await expect.element(field).toHaveValue("");
  const values = new URL(network.requests.at(-1)?.url ?? "", location.href).searchParams;
  expect([...values.values()]).toEqual(
    expect.arrayContaining(["More salt & pepper", "ana@kevra.example", "2075550110", "Ana Ruiz"]),
  );
  expect(JSON.stringify(recentEntries())).toContain("FEEDBACK_NOT_SENT");
  expect(JSON.stringify(recentEntries())).not.toContain("ana@kevra.example");
});

test("feedback that arrives late leaves alone what the next person writes", async () => {
  const { signIn, signOut } = open("/settings/feedback", { person: { id: ana.id } });
  const field = page.getByRole("textbox");
  const arrival = deferred<Response>();
  network.answer = () => arrival.promise;
  signIn(ana);
  await field.fill("More salt");
  await button("Send feedback").click();
  await expect.poll(() => network.requests).toHaveLength(1);
  signOut();
  await expect.element(button("Log in with pin")).toBeVisible();
  signIn(ben);
  await field.fill("Less salt");
  arrival.resolve(Response.json({}));
  await expect.element(page.getByText("Thank you. Your feedback has arrived.")).toBeVisible();
  await expect.element(field).toHaveValue("Less salt");
});

test("whoever goes back while their feedback is sent is not told that it gets lost", async () => {
  const { signIn, store } = open("/settings/feedback", { person: { id: ana.id } });
  signIn(ana);
  await page.getByRole("textbox").fill("More salt");
  const arrival = deferred<Response>();
  network.answer = () => arrival.promise;
  await button("Send feedback").click();
  await button("Back button").click();
  await expect.element(page.getByRole("dialog", { name: "Discard what was entered?" })).toBeVisible();
  arrival.resolve(Response.json({}));
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await button("Back button").click();
  await expect.poll(() => store.history.location.pathname).toBe("/settings");
});

test("the code of a location stays when the next one does not come, and a name cannot change its print", async () => {
  const { store, signIn } = open("/settings/qrcode");
  store.dispatch(deviceAuthResponse({ locationId: idOf("loc"), locationName: "Salt & <b>Pepper" }));
  network.answer = graphQLServer({ generateLocationToken: { tokens: ["7KHAR"] } });
  // The path must change: otherwise the code would show as soon as an admin signs in for something else.
  await expect.poll(() => store.history.location.pathname).toBe("/settings");
  signIn(admin);
  await button(/^QR code/).click();
  await expect.element(page.getByText("7KHAR")).toBeVisible();
  expect(network.requests.at(-1)?.body.variables).toMatchObject({
    input: { id: idOf("loc"), daysToExpire: 1 },
  });
  network.answer = graphQLServer({ generateLocationToken: failing("UNAUTHORIZED") });
  await button("Refresh").click();
  await expect.element(page.getByText(/^There is no new code/)).toBeVisible();
  const print = vi.spyOn(documentPrinting, "printHtml").mockResolvedValue();
  await button("Print button").click();
  await expect
    .poll(() => print.mock.lastCall?.[0].html)
    .toContain("<h5>Salt &amp; &lt;b&gt;Pepper</h5><img src=");
  expect(print.mock.lastCall?.[0].html).toContain("<h5>7KHAR</h5>");
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText("You're offline")).toBeVisible();
  await expect.element(button("Refresh")).not.toBeInTheDocument();
  await button("Close button").click();
  expect(store.history.location.pathname).toBe("/settings");
});

test("what an admin opened for a location closes with the sign-out, and a search ends", async () => {
  const { store, signIn, signOut } = open("/settings/locations");
  const harbor = { locationId: idOf("loc"), locationName: "Harbor", companyId: "co", companyName: "Salt" };
  store.dispatch(storeLocations([{ ...harbor, deviceId: "dev", deviceKey: "key" }]));
  await expect.element(button("Harbor")).toBeVisible();
  await expect.element(button("Location actions")).not.toBeInTheDocument();
  signIn(admin);
  await button("Location actions").click();
  await expect.element(button("Remove location")).toBeVisible();
  signOut();
  await expect.element(button("Remove location")).not.toBeInTheDocument();
  signIn(admin);
  await button("Search").click();
  await userEvent.keyboard("x");
  await expect.element(button("Harbor")).not.toBeInTheDocument();
  signOut();
  await expect.element(button("Harbor")).toBeVisible();
});

test("the device is renamed with what was typed, and its name is that of its own row", async () => {
  const devices = [
    { id: toGlobalId("Device", idOf("other")), name: "Bar" },
    { id: toGlobalId("Device", idOf("dev")), name: "Pass" },
  ];
  const screen = open("/settings/about", { location: { name: "Harbor" }, devices });
  screen.store.dispatch(deviceAuthResponse({ deviceId: idOf("dev") }));
  const name = button("Change the device name: Pass");
  await name.click();
  await userEvent.keyboard("!{Escape}");
  await button("Discard").click();
  await name.click();
  const field = page.getByRole("textbox", { name: "Device Name" });
  await expect.element(field).toHaveValue("Pass");
  await field.fill(" Grill ");
  await button("Save").click();
  await expect
    .poll(() => screen.writes)
    .toMatchObject([{ name: "updateDevice", input: { name: " Grill " } }]);
});

test("whoever installs an update hears what it would lose, that it is on its way, or that it does not come", async () => {
  open("/settings/about", { location: { name: "Harbor" } });
  const update = deferred<"done">();
  vi.spyOn(updates, "check").mockResolvedValue(true);
  const install = vi.spyOn(updates, "install").mockReturnValue(update.promise);
  const tapInstall = async () => {
    await button("Update, disconnect or reset").click();
    await button("Check for updates").click();
    await button("Install").click();
  };
  // Labels that wait, and somebody's signature.
  const releases = [createUnsaved().hold(mayDiscard), createUnsaved().hold(mayDiscard, true)];
  await tapInstall();
  await button("Discard").click();
  await button("Keep editing").click();
  expect(install).not.toHaveBeenCalled();
  for (const release of releases) release();
  await tapInstall();
  const notice = page.getByText("The update is on its way. Kevra restarts by itself.");
  await expect.element(notice).toBeVisible();
  update.reject(new Error("no connection"));
  await expect.element(page.getByText("Update Error")).toBeVisible();
  await expect.element(notice).not.toBeInTheDocument();
});

/**
 * Opens the question whether to disconnect the device, if no other screen is given. `enter` makes an unsent change, `send`
 * sends it.
 */
const askToDisconnect = (
  screen = drawScreen(
    <DisconnectLocationConfirmationModal open requestClose={vi.fn()} cancel={vi.fn()} complete={vi.fn()} />,
  ),
) => {
  let unsent = 0;
  const repository = { countEnteredChanges: async () => unsent, getUploadsPending: async () => [] };
  const connection = { getRepository: () => repository };
  vi.spyOn(dbManager, "connections", "get").mockReturnValue({ read: connection, write: connection } as never);
  return {
    ...screen,
    /** Every reset closes the database first. */
    wipe: vi.spyOn(dbManager, "close").mockReturnValue(new Promise(() => {})),
    enter: () => void (unsent = 1),
    send: () => {
      unsent = 0;
      screen.store.dispatch(updateSyncItem("syncingUp", !screen.store.getState().syncInfo.syncingUp));
    },
  };
};
const needsInternet = page.getByText(
  "You cannot disconnect from your location until you have connected to the internet.",
);

test("nothing unsent is wiped, also when it came while the question stood there", async () => {
  network.answer = () => Response.json({ statusCode: 200 });
  const { store, wipe, enter, send } = askToDisconnect();
  const refusal = page.getByText(/not currently synced with the Kevra server/);
  enter();
  await expect.element(refusal).toBeVisible();
  send();
  await expect.element(button("RESET")).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(needsInternet).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  enter();
  await button("RESET").click();
  await expect.element(refusal).toBeVisible();
  expect(wipe).not.toHaveBeenCalled();
  send();
  await button("RESET").click();
  await vi.waitFor(() => expect(wipe).toHaveBeenCalledOnce());
});

test("what somebody has begun is wiped only after a question", async () => {
  network.answer = () => Response.json({ statusCode: 200 });
  const { wipe } = askToDisconnect();
  onTestFinished(createUnsaved().hold(mayDiscard));
  await button("RESET").click();
  await button("Keep editing").click();
  await expect.element(button("RESET")).toBeEnabled();
  expect(wipe).not.toHaveBeenCalled();
  await button("RESET").click();
  await button("Discard").click();
  await vi.waitFor(() => expect(wipe).toHaveBeenCalledOnce());
});

test("nothing is wiped where the server does not answer, or for whoever closed the question meanwhile", async () => {
  const unreachable = askToDisconnect();
  await button("RESET").click();
  await expect.element(needsInternet).toBeVisible();
  expect(unreachable.wipe).not.toHaveBeenCalled();
  unreachable.close();

  const slow = askToDisconnect();
  const answer = deferred<Response>();
  network.answer = () => answer.promise;
  await button("RESET").click();
  await expect.poll(() => network.requests).toHaveLength(2);
  slow.close();
  expect(network.requests.at(-1)?.signal?.aborted).toBe(true);
});

/** Opens "About". `disconnect` taps what takes the device out of its location. */
const openAbout = (people: unknown) => ({
  ...askToDisconnect(open("/settings/about", { location: { name: "Harbor" }, people })),
  disconnect: async () => {
    await button("Update, disconnect or reset").click();
    await button(/^Disconnect from the location/).click();
  },
});

test("a shared device is disconnected only by those who manage it, and nobody types a PIN where that can't be done", async () => {
  network.answer = () => Response.json({ statusCode: 200 });
  const people = [admin, ben];
  const { store, answers, wipe, disconnect, enterPin, signOut } = openAbout(people);
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await disconnect();
  await expect.element(needsInternet).toBeVisible();
  // With the connection, the refusal turns into the question.
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await button("RESET").click();
  await enterPin(ben);
  await expect.element(page.getByText(/^Only device admins are allowed/)).toBeVisible();
  await button("CANCEL").click();
  signOut();
  answers.people = people;
  await disconnect();
  await enterPin(admin);
  expect(wipe).not.toHaveBeenCalled();
  await button("RESET").click();
  await vi.waitFor(() => expect(wipe).toHaveBeenCalledOnce());
});

test.each([
  ["somebody's own device", DeviceMode.Personal, [admin]],
  ["a device that nobody manages", DeviceMode.Shared, [ben]],
  ["a device whose people can't be read", DeviceMode.Shared, failing("disk full")],
])("%s is disconnected without a PIN", async (_what, deviceMode, people) => {
  network.answer = () => Response.json({ statusCode: 200 });
  const { store, wipe, disconnect } = openAbout(people);
  store.dispatch(deviceAuthResponse({ deviceMode }));
  await disconnect();
  await button("RESET").click();
  await vi.waitFor(() => expect(wipe).toHaveBeenCalledOnce());
});
