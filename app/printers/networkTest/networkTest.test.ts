/*
 * Runs the client's saga against the host's servers in a test network, on a clock that moves only
 * when told. A test opens servers at HOST, dispatches a start, moves the time and reads the
 * results from the store. After each one the module is removed and nothing may be left over,
 * neither a timer nor an error in the store, so every test also looks for leaks.
 */
import { afterEach, beforeEach, expect, it, onTestFinished } from "vitest";
import { testNetwork } from "../../platform/network/index.node";
import { sockets } from "../../platform/sockets";
import { driveClock } from "../../testing/clock";
import { openStore, type TestStore } from "../../testing/store";
import { TCP_PORT, UDP_PORT } from "./exchange";
import { createTCPServer, createUDPServer } from "./hostServers";
import { NetworkTestModule } from "./module";
import { startNetworkTest, stopNetworkTest } from "./state";

const HOST = "192.168.20.7";
/**
 * No test puts a host at this address, so questions sent here stay unanswered.
 */
const NOBODY = "192.168.20.8";

const time = driveClock();
let store: TestStore;
let close: () => void;

beforeEach(() => {
  store = openStore({});
  close = store.addModules([NetworkTestModule]);
});
// The order matters: removing the module cancels its saga, advancing by 0 lets the clean-up
// finish, and only then can the count of timers be trusted to be 0.
afterEach(async () => {
  close();
  await time.advance(0);
  expect([time.pending, store.errors]).toEqual([0, []]);
});

/**
 * The servers close through onTestFinished, which runs after afterEach, so they outlive the module
 * that talks to them.
 */
const open = async (...servers: readonly Promise<() => void>[]): Promise<void> => {
  for (const end of await Promise.all(servers)) onTestFinished(end);
};
const outcome = () => {
  const { isTesting, tcpConnectionPassed: tcp, udpConnectionPassed: udp } = store.state.networkTest;
  return { isTesting, tcp, udp };
};
/**
 * A run lasts 10,000 ms even if both answers come at once, because the client waits for its pause
 * as well. Hence it is still testing at 9999 and done one millisecond later.
 */
const test = async (address = HOST) => {
  store.dispatch(startNetworkTest(address));
  await time.advance(9999);
  expect(outcome().isTesting).toBe(true);
  await time.advance(1);
  expect(outcome().isTesting).toBe(false);
  return outcome();
};

// The rows hold the functions and not their promises, so a port opens within its own test and not
// while the table is built.
it.each([
  ["both", [createTCPServer, createUDPServer], { tcp: true, udp: true }],
  ["TCP alone", [createTCPServer], { tcp: true, udp: false }],
  ["UDP alone", [createUDPServer], { tcp: false, udp: true }],
  ["neither", [], { tcp: false, udp: false }],
])("between two devices, %s: the test says which way is closed", async (_ways, servers, expected) => {
  await open(...servers.map((create) => create(HOST)));
  expect(await test()).toEqual({ isTesting: false, ...expected });
});

/** As another device hears it. */
const talk = async (texts: readonly string[]) => {
  const heard: string[] = [];
  // The port is written out as a number, so a change of TCP_PORT makes this test fail. Devices
  // with different numbers could not reach each other.
  const over = { address: HOST, port: 6101, timeout: 1000 };
  const line = sockets.connect(over, {
    onBytes: (bytes) => heard.push(new TextDecoder().decode(bytes)),
    onEnd: () => heard.push("end"),
  });
  await line.opened;
  for (const text of texts) {
    await line.write(text);
    // Lets the answer arrive before the next question goes out, which keeps each answer a separate
    // entry in heard.
    await time.advance(0);
  }
  return { heard, line };
};

it("the host answers everything that it hears, with the time", async () => {
  await open(createTCPServer(HOST), createUDPServer(HOST));
  // The second text has a letter outside ASCII, which has to survive the way there and back.
  const { heard, line } = await talk(["TCP Test", "Ünd?"]);
  expect(heard).toEqual([
    `Message received at ${time.now()}: TCP Test\n`,
    `Message received at ${time.now()}: Ünd?\n`,
  ]);
  line.cut();

  const answers: string[] = [];
  const port = await sockets.ownPorts?.bindUdp({ address: NOBODY, port: 5000 }, (text) => answers.push(text));
  const ask = (text: string) => port?.send(text, { address: HOST, port: 4201 });
  await ask("UDP Test");
  // So that two hosts never answer each other without end.
  await ask(`Message received at ${time.now()}`);
  await time.advance(0);
  // Two messages went out and one answer came back: the one that began like an answer was passed
  // over.
  expect(answers).toEqual([`Message received at ${time.now()}`]);
  port?.close();
});

it("a host that was left takes no questions, also on lines that are open", async () => {
  const closeHost = await createTCPServer(HOST);
  const { heard } = await talk([]);
  closeHost();
  await time.advance(0);
  // Closing the server has to end the lines it had already accepted, not just refuse new ones.
  expect(heard).toEqual(["end"]);
  expect(await test()).toMatchObject({ tcp: false });
});

it("a device that takes the connection and says nothing keeps TCP closed, after five seconds", async () => {
  // Where there are no ports of its own the test fails here instead of passing without a server.
  await open(sockets.ownPorts?.listen({ address: HOST, port: TCP_PORT }, () => {}) ?? expect.fail());
  expect(await test()).toMatchObject({ tcp: false });
  // One result for each way, even though neither got an answer.
  expect(store.actions.filter(({ type }) => type === "UPDATE_CONNECTION_TEST")).toHaveLength(2);
});

it("a port that is taken is told to whoever opens it", async () => {
  await open(createTCPServer(HOST), createUDPServer(HOST));
  await expect(createTCPServer(HOST)).rejects.toThrow("in use");
  await expect(createUDPServer(HOST)).rejects.toThrow("in use");
});

it("without an address of its own a device still ends the test", async () => {
  await open(createTCPServer(HOST), createUDPServer(HOST));
  // The client then fails before it opens a UDP port. That error has to count as a closed way and
  // must not break off the run.
  testNetwork.set("none");
  onTestFinished(() => testNetwork.set("wifi"));
  expect(await test()).toMatchObject({ udp: false });
});

it("a second test takes the place of the first, with its port", async () => {
  await open(createTCPServer(HOST), createUDPServer(HOST));
  store.dispatch(startNetworkTest(NOBODY));
  await time.advance(1000);
  // Both runs want the same UDP port. Had the first one kept it, the second could not open it and
  // udp would be false.
  expect(await test()).toEqual({ isTesting: false, tcp: true, udp: true });
  // Goes well past the moment at which the first run would have ended, to show that it sends no
  // stop of its own.
  await time.advance(20_000);
  expect(store.actions.filter(({ type }) => type === "STOP_NETWORK_TEST")).toHaveLength(1);
});

it("a device whose test was left can be the host at once", async () => {
  store.dispatch(startNetworkTest(NOBODY));
  await time.advance(1000);
  store.dispatch(stopNetworkTest());
  await time.advance(0);
  // Opening rejects if the cancelled test still holds this port, and that would fail the test.
  await open(createUDPServer("127.0.0.1"));
});

it("a window that is closed leaves no port open, and the next one begins anew", async () => {
  await open(createUDPServer(HOST));
  await test();
  store.dispatch(startNetworkTest(NOBODY));
  await time.advance(1000);
  close();
  await time.advance(0);
  const port = await sockets.ownPorts?.bindUdp({ address: "127.0.0.1", port: UDP_PORT }, () => {});
  port?.close();
  // Assigned to the shared variable, so afterEach removes this second module and not the one that
  // is already gone.
  close = store.addModules([NetworkTestModule]);
  expect(outcome()).toEqual({ isTesting: false, tcp: false, udp: false });
});
