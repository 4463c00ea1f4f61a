/*
 * Tests the device manager from a send, a ping or a reported connection through to what the
 * interfaces are asked to do. Each test starts a manager with made-up interfaces, adds its
 * printers and then moves the clock by hand to let work go on. The interfaces note their calls in
 * `heard`, so a test can compare the order of attempts with the outcome. After each test the
 * manager must have no errors and is stopped.
 */
import { call } from "typed-redux-saga";
import { afterEach, beforeEach, describe, expect, it } from "vitest";
import { recentEntries } from "../../core/logging";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { driveClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { CoreErrors } from "../errors/groups";
import type { InterfaceKey } from "../interfaceTypes";
import { changeInterfaceConfig, clearTasks, deviceConnected } from "../state/deviceManager";
import { deviceById } from "../state/devices";
import { deviceManagerSaga } from "../tasks/deviceManager";
import { addDevice } from "./addDevice";
import { TASK_PRIORITY } from "./constants";
import { describeFailure } from "./effects";
import type { DeviceInterfaces } from "./interfaces";
import type { DeviceMessage } from "./messages";
import { ping } from "./ping";
import { PrinterLogQueue } from "./printerLogQueue";
import { send, type SendEvent, type SendOptions } from "./send";
import { madeUpInterface, runDeviceManager } from "./testDeviceManager.node";

const time = driveClock(0);
/**
 * Each test must set this, since `afterEach` reads its errors and stops it.
 */
let manager: ReturnType<typeof runDeviceManager>;
/** What the interfaces were asked to do, in order. */
let heard: string[];

beforeEach(() => {
  heard = [];
});
afterEach(() => {
  expect(manager.errors).toEqual([]);
  manager.stop();
});

/** Notes what it does. `broken` says which of it fails. */
const noting = (key: InterfaceKey, ...broken: readonly string[]) => {
  const note = (what: string) =>
    call(async () => {
      // Noted before it fails, so a broken step shows up once for each attempt.
      heard.push(`${key} ${what}`);
      if (broken.includes(what)) throw new Error(`${key} ${what} is broken`);
      return undefined;
    });
  return madeUpInterface({
    connect: () => note("connect"),
    *send(_device, { body }) {
      yield* note(body);
      // The answer names its interface, so a result shows which one carried the message.
      return { iface: key, data: [body] };
    },
    disconnect: () => note("disconnect"),
  });
};

/**
 * Two printers in one test need different serials, since `addDevice` merges devices whose type ids
 * intersect into one record.
 */
const addPrinter = async (interfaces: readonly InterfaceKey[], serial = "50J123456") => {
  const device = await manager.run(() => addDevice({ serial, name: "Kitchen line" }, interfaces));
  return device?.id ?? "";
};

/** Sends, and lets time pass until it is known what came of it. */
const sendTo = async (id: string, messages: readonly DeviceMessage[], options?: SendOptions) => {
  // Wrapped in an object, so that a send that resolves to undefined still counts as an outcome.
  let outcome: { readonly result?: unknown; readonly error?: unknown } | undefined;
  // Not awaited, because the loop below must move the clock meanwhile. Both outcomes are caught,
  // so a failure is no unhandled rejection.
  void manager
    .run(() => send(id, messages, options))
    .then(
      (result) => (outcome = { result }),
      (error: unknown) => (outcome = { error }),
    );
  // Up to 120 seconds, which is room for six tasks that each reach the limit of 20 seconds.
  for (let seconds = 0; !outcome && seconds < 120; seconds += 1) await time.advance(1000);
  return outcome ?? expect.fail("Nothing came of it");
};
const codeOf = (error: unknown) => (error as { readonly code?: string } | undefined)?.code;

describe("a send", () => {
  it("takes the first interface that carries it, in the order of the interfaces", async () => {
    manager = runDeviceManager({ BT: noting("BT"), WiFi: noting("WiFi"), USB: noting("USB", "a") });
    // USB is named last both here and in the manager, yet it is tried first.
    const id = await addPrinter(["BT", "WiFi", "USB"]);
    expect(await sendTo(id, [{ body: "a" }])).toEqual({ result: { iface: "WiFi", data: ["a"] } });
    // USB gets the three attempts of `SEND_RETRY_LIMIT` and is disconnected before WiFi has its
    // turn. BT is not asked, as WiFi succeeds.
    expect(heard).toEqual([
      "USB connect",
      "USB a",
      "USB a",
      "USB a",
      "USB disconnect",
      "WiFi connect",
      "WiFi a",
    ]);
    heard = [];
    // USB is left out by the wanted keys, and WiFi still goes before BT although it is named
    // second.
    const several = await sendTo(id, [{ body: "b" }, { body: "c" }], {
      desiredInterfaceKeys: ["BT", "WiFi"],
    });
    // Several messages give a list of results, while the single one above gave its result alone.
    expect(several.result).toMatchObject([{ data: ["b"] }, { data: ["c"] }]);
    expect(heard).toEqual(["WiFi connect", "WiFi b", "WiFi c"]);
  });

  it("ends with the first message that fails, and starts from the beginning on the next interface", async () => {
    manager = runDeviceManager({ USB: noting("USB", "b"), WiFi: noting("WiFi") });
    const id = await addPrinter(["USB", "WiFi"]);
    PrinterLogQueue.resume();
    await sendTo(id, [{ body: "a" }, { body: "b" }, { body: "c" }]);
    PrinterLogQueue.pause();
    // "b" fails three times over USB, so "c" is not sent there. WiFi begins again with "a",
    // although USB had carried it.
    expect(heard.join()).toBe(
      "USB connect,USB a,USB b,USB b,USB b,USB disconnect,WiFi connect,WiFi a,WiFi b,WiFi c",
    );
    // The later attempt comes first: WiFi with three responses, then USB with none.
    const [worked, failed] = PrinterLogQueue.getLogs(id);
    expect([worked?.response?.length, failed?.response]).toEqual([3, undefined]);
    expect(describeFailure(failed?.error)).toBe("[null,null,null]");
    PrinterLogQueue.clearAll();
  });

  it("that waits while the device manager begins anew has its turn afterwards", async () => {
    const first = deferred<void>();
    const interfaces = {
      WiFi: madeUpInterface({
        *send(_device, { body }) {
          heard.push(body);
          if (body === "first") yield* call(() => first.promise);
          return { iface: "WiFi" };
        },
      }),
    };
    manager = runDeviceManager(interfaces);
    const id = await addPrinter(["WiFi"]);
    // The first message holds the printer until the test resolves `first`, so the second has to
    // wait.
    const sent = ["first", "second"].map((body) => sendTo(id, [{ body }]));
    await time.advance(0);
    // Stopped while "first" is under way: resolving it afterwards must not make the old saga send
    // "second".
    manager.stop();
    first.resolve();
    await time.advance(0);
    expect(heard).toEqual(["first"]);
    // Runs on the same store, whose state still has the tasks. `first` is resolved by now, so
    // sending that message again would not block.
    const again = manager.store.runTask(() => deviceManagerSaga(interfaces));
    expect(await Promise.all(sent)).toEqual([{ result: { iface: "WiFi" } }, { result: { iface: "WiFi" } }]);
    // `manager.stop` knows nothing of this second saga, so the test ends it itself.
    again.cancel();
  });

  it("says only that it failed, and nothing of what is secret or long", async () => {
    manager = runDeviceManager({ WiFi: noting("WiFi", "connect") });
    const id = await addPrinter(["WiFi"]);
    const events: SendEvent[] = [];
    const messages = [{ body: "the network's key", isSecret: true }, { body: "x".repeat(30_000) }];
    const { error } = await sendTo(id, messages, { eventCallback: ({ event }) => events.push(event) });
    // The secret body is replaced and the long one is cut from 30,000 to 200 characters.
    expect(error).toMatchObject({
      code: CoreErrors.CODES.SEND_FAILED,
      message: `Could not send message '(secret) | ${"x".repeat(200)}' to device 'Kitchen line'`,
    });
    // `sendCompleted` comes after a failed send too, so it alone does not mean success.
    expect(events.map(({ name }) => name)).toEqual(["sendStarted", "sendCompleted", "sendError"]);
    expect(JSON.stringify(recentEntries())).not.toContain("the network's key");
    // Nothing was connected, so there is nothing to disconnect.
    expect(heard).toEqual(["WiFi connect", "WiFi connect", "WiFi connect"]);
  });

  it("to a device that nobody knows, or that has no such interface, is refused before it starts", async () => {
    manager = runDeviceManager({ WiFi: noting("WiFi"), USB: noting("USB") });
    const id = await addPrinter(["WiFi"]);
    const events: SendEvent[] = [];
    const eventCallback: SendOptions["eventCallback"] = ({ event }) => events.push(event);
    // First a device that is not stored, then a stored one that was added for WiFi but is wanted
    // over USB.
    for (const [to, keys] of [["nobody"], [id, ["USB"]]] as const) {
      const { error } = await sendTo(to, [{ body: "a" }], { desiredInterfaceKeys: keys, eventCallback });
      expect(codeOf(error)).toBe(CoreErrors.CODES.DEVICE_NOT_FOUND);
    }
    // There is no `sendStarted`, and no interface was even asked to connect.
    expect([events.map(({ name }) => name), heard]).toEqual([["sendError", "sendError"], []]);
  });

  it("connects as often and as long as it is told, or as a developer has set for all", async () => {
    const waits: number[] = [];
    // Connecting fails each time, so `waits` gets one entry for each attempt, with the time it was
    // given.
    const connect = (_device: unknown, _messages: unknown, milliseconds: number) =>
      call(async () => {
        waits.push(milliseconds);
        throw new Error("nobody there");
      });
    manager = runDeviceManager({ WiFi: madeUpInterface({ connect }) });
    const id = await addPrinter(["WiFi"]);
    const options = { connectTimeout: { WiFi: 2000 }, connectRetries: { WiFi: 2 } };
    await sendTo(id, [{ body: "a" }], options);
    // `splice(0)` also empties the list, so the next send is counted from nothing.
    expect(waits.splice(0)).toEqual([2000, 2000]);
    // What is set for the interface wins over the options of the send: one attempt of 700, not two
    // of 2000.
    manager.store.dispatch(changeInterfaceConfig("WiFi", { connectTimeout: 700, connectRetries: 1 }));
    await sendTo(id, [{ body: "a" }], options);
    expect(waits.splice(0)).toEqual([700]);
    manager.store.dispatch(changeInterfaceConfig("WiFi", null));
    // With the setting gone and retries switched off, one attempt remains, with the 5000 of
    // `CONNECT_TIMEOUT`.
    manager.store.dispatch(updatePreferenceIn(["printers", "retries"], false));
    await sendTo(id, [{ body: "a" }]);
    expect(waits).toEqual([5000]);
  });
});

describe("the queue", () => {
  /** An interface on which each message waits until the test lets it go. */
  const waiting = () => {
    // Gates are kept by body, so messages that wait at the same time need different bodies.
    const open = new Map<string, ReturnType<typeof deferred<undefined>>>();
    const send: DeviceInterfaces["WiFi"] = madeUpInterface({
      send: (_device, { body }) =>
        call(async () => {
          heard.push(body);
          const gate = deferred<undefined>();
          open.set(body, gate);
          return gate.promise;
        }),
    });
    const finish = async (body: string) => {
      // Letting go is not enough: the clock must move as well for the queue to hand out the next
      // task.
      open.get(body)?.resolve(undefined);
      await time.advance(100);
    };
    return { wifi: send, finish };
  };
  // A failure becomes its code at once, so a send may fail before the test awaits it.
  const start = (id: string, body: string, priority?: SendOptions["priority"]) =>
    manager.run(() => send(id, [{ body }], { priority })).catch(codeOf);

  it("gives a device one send at a time, the most urgent first, while others go on", async () => {
    const { wifi, finish } = waiting();
    manager = runDeviceManager({ WiFi: wifi });
    const [kitchen, bar] = [await addPrinter(["WiFi"]), await addPrinter(["WiFi"], "50J999999")];
    const sends = [
      start(kitchen, "first"),
      start(kitchen, "label", TASK_PRIORITY.HIGH),
      start(kitchen, "status", TASK_PRIORITY.URGENT),
      start(bar, "elsewhere", TASK_PRIORITY.LOW),
    ];
    await time.advance(0);
    // "first" has begun, so urgency orders just what waits behind it. "elsewhere" has the lowest
    // priority but another printer, which is free.
    expect(heard).toEqual(["first", "elsewhere"]);
    await finish("first");
    expect(heard.at(-1)).toBe("status");
    await finish("status");
    expect(heard.at(-1)).toBe("label");
    await finish("label");
    await finish("elsewhere");
    await Promise.all(sends);
    expect(manager.store.getState().deviceManager).toMatchObject({ tasks: [], inProgressTasks: [] });
  });

  it("ends what takes too long, and goes on", async () => {
    const { wifi, finish } = waiting();
    manager = runDeviceManager({ WiFi: wifi });
    const id = await addPrinter(["WiFi"]);
    const [stuck, next] = [start(id, "stuck"), start(id, "next")];
    // One millisecond before `TASK_TIMEOUT` nothing has changed. At 20,000 the stuck send fails
    // and the next one starts.
    await time.advance(19_999);
    expect(heard).toEqual(["stuck"]);
    await time.advance(1);
    expect([await stuck, heard]).toEqual([CoreErrors.CODES.SEND_FAILED, ["stuck", "next"]]);
    await finish("next");
    await next;
    // Nothing may stay pending on the clock, such as the time limit of a send that ended early.
    expect(time.pending).toBe(0);
  });

  it("tells whoever waits that their task was dropped, and tries nothing in its place", async () => {
    const { wifi, finish } = waiting();
    // BT could carry the dropped message too, so its absence from `heard` shows that no other
    // interface was tried.
    manager = runDeviceManager({ WiFi: wifi, BT: noting("BT") });
    const id = await addPrinter(["WiFi", "BT"]);
    const [running, dropped] = [start(id, "running"), start(id, "dropped")];
    await time.advance(0);
    // This drops what waits. The running send has its interface already and still ends well, with
    // the undefined of its gate.
    manager.store.dispatch(clearTasks());
    expect(await dropped).toBe(CoreErrors.CODES.SEND_FAILED);
    await finish("running");
    expect([await running, heard]).toEqual([undefined, ["running"]]);
  });
});

it("a ping says for each interface whether the device answers there, and how long it took", async () => {
  let calls = 0;
  const slow = madeUpInterface({
    ping: () =>
      call(async () => {
        calls += 1;
        throw new Error("silent");
      }),
  });
  const off = madeUpInterface({
    init: () =>
      call(async () => {
        throw new Error("switched off");
      }),
  });
  manager = runDeviceManager({ USB: madeUpInterface(), WiFi: slow, BLE: off, BT: madeUpInterface() });
  // Lets the interfaces start, so that the failure of BLE is known before the ping.
  await time.advance(0);
  // BT runs but is not among the printer's interfaces, which gives it another error than BLE,
  // which could not start.
  const id = await addPrinter(["USB", "WiFi", "BLE"]);
  const { CONNECT_FAILED, DEVICE_NOT_FOUND, NOT_AVAILABLE, REQUEST_FAILED } = CoreErrors.CODES;
  expect(await manager.run(() => ping(id))).toMatchObject({
    USB: { success: true, time: 0 },
    WiFi: { success: false, err: { code: REQUEST_FAILED, data: { message: "silent" } } },
    BLE: { success: false, err: { code: NOT_AVAILABLE } },
    BT: { success: false, err: { code: CONNECT_FAILED } },
  });
  // A failed ping does not end the attempts: all ten of `PING_CALLS` are made over WiFi.
  expect(calls).toBe(10);
  expect(await manager.run(() => ping("nobody", ["USB"]))).toMatchObject({
    USB: { err: { code: DEVICE_NOT_FOUND } },
  });
});

it("a device whose connection ends by itself is no longer connected there", async () => {
  const watches = new Set<() => void>();
  const onDisconnected = (_device: unknown, listener: () => void) => {
    watches.add(listener);
    // Removes the listener when the watch is closed, so the size of `watches` tells how many are
    // still open.
    return () => void watches.delete(listener);
  };
  manager = runDeviceManager({ WiFi: { ...madeUpInterface(), onDisconnected }, BT: madeUpInterface() });
  const id = await addPrinter(["WiFi", "BT"]);
  // Reads the store at each call, since every report of a connection can change the record.
  const device = () => deviceById(manager.store.getState(), id) ?? expect.fail("It has gone");
  // WiFi reports twice. The second report cancels the first watch, so one is left, not two.
  for (const key of ["WiFi", "BT", "WiFi"] as const) manager.store.dispatch(deviceConnected(device(), key));
  expect([device().connected, watches.size]).toEqual([["WiFi", "BT"], 1]);
  // The connection ends: WiFi leaves `connected`, its watch is closed, and BT stays as it was.
  for (const tell of watches) tell();
  expect([device().connected, watches.size]).toEqual([["BT"], 0]);
});
