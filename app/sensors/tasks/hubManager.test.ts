/*
 * Runs the gateway sagas in a real store against a virtual gateway, with a driven clock and a fake
 * network. Each test lays a gateway nearby, dispatches the requests that the wizard would send,
 * lets time pass, and then compares the set-up state with what the gateway has stored. The store
 * is new for each test, while the Bluetooth double is shared, so tests that alter it put it back.
 * The last test needs none of this and checks only how texts are decoded.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { VirtualGateway } from "../../../server/probes/virtualGateway";
import { isDeviceConnected, selectGroup } from "../../bluetooth/state/ble";
import { bluetoothLowEnergy, testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { deviceAuthReducer, updateItems } from "../../state/auth/deviceAuth";
import { driveClock } from "../../testing/clock";
import { layNear } from "../../testing/nearby.node";
import { fakeNetwork } from "../../testing/network";
import { openStore, type TestStore } from "../../testing/store";
import { sensorsModules } from "../modules";
import {
  configureHubToken,
  connectToKevra,
  connectToWifi,
  disconnectHub,
  discoverSensorHubs,
  readHubWifi,
  selectGatewaySetup,
  selectSensorHub,
  SENSOR_HUB_GROUP_ID,
  sensorsResetState,
} from "../state/gatewaySetup";
import { readText } from "./hubValues";

const time = driveClock();
const network = fakeNetwork();
const hub = "gateway";
/**
 * The accented letters take two bytes each in UTF-8, so the tests also notice when bytes are
 * counted as letters.
 */
const CAFE = ["Café Harbor", "crème brûlée"] as const;

let store: TestStore;
const setup = () => selectGatewaySetup(store.state);
/**
 * The sagas work only as the clock moves on, so every request is followed by an advance. Even 0
 * milliseconds lets steps run that wait for no timer.
 */
const ask = async (action: Parameters<TestStore["dispatch"]>[0], milliseconds = 0) => {
  store.dispatch(action);
  await time.advance(milliseconds);
};

beforeEach(async () => {
  store = openStore({ deviceAuth: deviceAuthReducer });
  const takeAway = store.addModules(sensorsModules);
  store.dispatch(
    updateItems({ customDomain: "https://kitchen.example", deviceId: "tablet", deviceKey: "secret" }),
  );
  // Vitest calls the returned function after each test. The modules are removed first, so errors
  // raised while the sagas stop are caught as well.
  return () => {
    takeAway();
    expect(store.errors).toEqual([]);
  };
});

/**
 * Without `serial` the gateway stands for those that need a token. The search is part of this
 * helper because `selectHub` refuses a gateway that the store doesn't know.
 */
const bringGateway = async (serial?: string) => {
  const gateway = new VirtualGateway({
    deviceUuid: hub,
    name: "Gateway",
    macAddress: "6A:1B:2C:3D:4E:5F",
    serial,
  });
  onTestFinished(layNear(gateway));
  await ask(discoverSensorHubs());
  return gateway;
};

test("a gateway with a serial number is found, joins the network and goes to work", async () => {
  const gateway = await bringGateway("KG-1");
  expect(selectGroup(store.state, SENSOR_HUB_GROUP_ID)).toEqual([hub]);

  await ask(readHubWifi(hub), 100);
  expect(setup()).toMatchObject({ stage: "domain", networks: { "Café Harbor": { supported: true } } });
  await ask(connectToWifi(hub, ...CAFE), 100);
  expect(setup()).toMatchObject({ stage: "network", serialNumber: "KG-1", failure: null });
  await ask(connectToKevra(hub), 100);
  expect(gateway.display).toBe("At work in “Café Harbor”");
  // The gateway may disconnect now.
  await ask(disconnectHub(hub), 100);
  // Stays free of failure although the connection ended, since the reducer ignores `hubFailed`
  // once the stage is "finished".
  expect(setup()).toMatchObject({ stage: "finished", failure: null });
  expect(isDeviceConnected(store.state, hub)).toBe(false);
});

test("one without gets a token of the server, with the device's own credentials", async () => {
  network.answer = () => Response.json({ data: { sensorHub: { token: "let me in" } } }, { status: 201 });
  const gateway = await bringGateway();
  await ask(readHubWifi(hub), 100);
  await ask(connectToWifi(hub, ...CAFE), 100);
  expect(setup()).toMatchObject({ stage: "network", serialNumber: "" });
  await ask(configureHubToken(hub, "Cellar"), 100);
  expect(setup()).toMatchObject({ stage: "finished", failure: null });
  // Each request leaves its share: the address comes from `readHubWifi`, name and password from
  // `connectToWifi`, and the token from `configureHubToken`.
  expect(gateway.settings).toEqual({
    domain: "https://kitchen.example",
    ssid: "Café Harbor",
    password: "crème brûlée",
    token: "let me in",
  });
  const [request] = network.requests;
  expect(request).toMatchObject({ method: "POST", path: "/rest/v1/SensorHub", body: { name: "Cellar" } });
  expect(request?.headers.get("Authorization")).toBe(`Device ${btoa("tablet:secret")}`);
});

test("a gateway that agrees only on small packets keeps whole values", async () => {
  // The request for larger packets goes nowhere, so the packets stay small.
  const agreeing = vi.spyOn(bluetoothLowEnergy, "setMtu").mockReturnValue();
  onTestFinished(() => agreeing.mockRestore());
  const gateway = await bringGateway("KG-1");
  await ask(readHubWifi(hub), 100);
  // The address has 23 characters, more than the 20 bytes that fit into a write at Bluetooth's
  // smallest packet size.
  expect(gateway.settings).toEqual({ domain: "https://kitchen.example" });
});

test("a gateway without a name is told from others by the time", async () => {
  // This answer has no token, so the step fails afterwards. Only the request matters here.
  network.answer = () => Response.json({}, { status: 201 });
  await bringGateway();
  await ask(configureHubToken(hub, ""), 100);
  expect(network.requests[0]?.body).toEqual({ name: expect.stringMatching(/^Hub \d{13}$/) });
});

// The last column counts requests. An error status is tried three times, but a 200 is an answer,
// and `createHub` rejects it after the retries because it isn't 201.
test.for([
  ["is answered with an error", { status: 500 }, 3],
  ["is not carried out", { status: 200 }, 1],
] as const)("when the request for a token %s, nothing is written", async ([, answer, requests]) => {
  network.answer = () => Response.json({}, answer);
  const gateway = await bringGateway();
  await ask(configureHubToken(hub, "Cellar"), 100);
  expect(setup().failure).toMatchObject({ code: 0 });
  expect(network.requests).toHaveLength(requests);
  expect(gateway.settings).toEqual({});
});

const joining = connectToWifi(hub, ...CAFE);
// The columns are the gateway's condition, the request, the extra waiting time, the expected code
// and a part of the message. The code depends on the first step that fails: `joinNetwork` doesn't
// write the address, so a refusal there gives 5 for the name, not 4.
test.for([
  ["refuses the server's address", { refusesWrites: true }, readHubWifi(hub), 0, 4],
  ["refuses the network's name", { refusesWrites: true }, joining, 0, 5],
  ["can't join the network", {}, connectToWifi(hub, "Café Harbor", "wrong"), 0, 2, "Wrong password"],
  ["hangs up", { dropsLink: true }, joining, 0, 9],
  ["never answers", { isSilent: true }, joining, 35_000, 9],
  ["refuses its last command", { refusesWrites: true }, connectToKevra(hub), 0, 0],
] as const)("a gateway that %s ends the step", async ([, condition, request, duration, code, reason]) => {
  const gateway = await bringGateway("KG-1");
  gateway.set(condition);
  await ask(request, duration + 100);
  expect(setup().failure).toEqual({ code, message: expect.stringContaining(reason ?? "") });

  // A new try isn't troubled by the failures before.
  gateway.set({ refusesWrites: false, isSilent: false, dropsLink: false });
  // The reset clears the failure, and disconnecting makes the next request build its connection
  // from the start.
  await ask(sensorsResetState());
  await ask(disconnectHub(hub), 100);
  await ask(joining, 2000);
  expect(setup()).toMatchObject({ stage: "network", failure: null });
});

test("a connection that ends while nothing is asked is told, and an unknown gateway as well", async () => {
  // No time has to pass, as an unknown gateway is turned down before any connection is tried.
  await ask(selectSensorHub("nobody"));
  expect(setup().failure?.code).toBe(1);
  await ask(sensorsResetState());
  const gateway = await bringGateway();
  // This request has no work beyond connecting, so afterwards the saga only watches the
  // connection, which the next lines cut.
  await ask(selectSensorHub(hub), 100);
  expect(setup().failure).toBeNull();
  gateway.set({ isOutOfReach: true });
  await time.advance(0);
  expect(setup().failure?.code).toBe(9);
});

test("a gateway that lets nobody in has 40 seconds", async () => {
  await bringGateway();
  // The call does nothing, so no connection is ever reported and only the time limit can end the
  // step.
  const connecting = vi.spyOn(bluetoothLowEnergy, "connectToDevice").mockReturnValue();
  onTestFinished(() => connecting.mockRestore());
  await ask(selectSensorHub(hub), 39_000);
  expect(setup().failure).toBeNull();
  // 39,000 and 1,000 milliseconds make up the 40,000 of `SELECT_TIMEOUT`.
  await time.advance(1000);
  expect(setup().failure?.code).toBe(3);
});

test("while Bluetooth is off no gateway can be asked", async () => {
  await bringGateway();
  // Switched off only after the search, so the gateway is known and the code is 3 for connecting,
  // not 1 for finding.
  testBluetoothLowEnergy.set("BLE_POWERED_OFF");
  onTestFinished(() => testBluetoothLowEnergy.set("BLE_POWERED_ON"));
  await ask(selectSensorHub(hub));
  expect(setup().failure?.code).toBe(3);
});

test("without a list of networks people go on after a while", async () => {
  const gateway = await bringGateway();
  await ask(selectSensorHub(hub), 100);
  const write = gateway.set.bind(gateway);
  // Silences the gateway as soon as the address is written, so that only the list of networks gets
  // no answer. The check of `isSilent` keeps it from being set again at every change of the store.
  store.subscribe(
    () => setup().stage === "domain" && !gateway.condition.isSilent && write({ isSilent: true }),
  );
  await ask(readHubWifi(hub), 100);
  expect(setup().networks).toBeNull();
  await time.advance(30_000);
  // An empty list instead of null tells the wizard that waiting is over, and it is no failure.
  expect(setup()).toMatchObject({ networks: {}, failure: null });
});

test("texts end at an empty byte, and letters may be cut between two pieces", () => {
  // The bytes 48 and 69 give "Hi", 00 ends the text, and 41 after it is dropped.
  expect(readText("48690041")).toBe("Hi");
  // The "é" is c3 a9, split over both pieces, so they have to be joined before decoding.
  expect(readText("436166c3", "a900")).toBe("Café");
  expect(readText("")).toBe("");
});
