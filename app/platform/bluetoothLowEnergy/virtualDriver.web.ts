/*
 * Speaks to a local server over one WebSocket and offers its virtual devices as a driver. Requests
 * carry a number by which `hear` finds the waiting promise, while device lists, values and ended
 * connections arrive unasked. `isOffered` opens the line and has to succeed before requests can be
 * sent; when the line closes, all that depended on it is ended.
 */
import { hex, unhex } from "../hex";
import { createListeners } from "../listeners";
import { createRetry, noteServer, openVirtualDevice, virtualProbes } from "../virtualDevices";
import { type BleDriver, type DriverEvents, type FoundDevice, onlyWith, UnknownDevice } from "./driver";
import type { VirtualDevice, VirtualMessage, VirtualRequest, VirtualServices } from "./virtualMessages";

type Answer = Extract<VirtualMessage, { readonly type: "answer" }>;
/**
 * The condition makes `Omit` work on each member of the union by itself. Applied to the whole
 * union, it would keep only the properties that all requests share.
 */
type WithoutId<Request> = Request extends unknown ? Omit<Request, "id"> : never;

interface Connection {
  readonly services: VirtualServices;
  /** The characteristics to whose new values somebody has subscribed. */
  readonly subscribed: Set<string>;
}

/** Resolves with whether the local server has answered. */
let opening: Promise<boolean> | undefined;
/**
 * Set by the first message, not by the opening of the line, so a server that accepts but says
 * nothing does not count.
 */
let socket: WebSocket | undefined;
let near: readonly VirtualDevice[] = [];
const connections = new Map<string, Connection>();
const waiting = new Map<number, (answer: Answer) => void>();
const found = createListeners<FoundDevice>();
let requests = 0;
let events: DriverEvents | undefined;

const describe = ({ deviceUuid, name, advertisement }: VirtualDevice): FoundDevice => ({
  deviceUuid,
  name,
  advertisement,
  connected: connections.has(deviceUuid),
});
/** A device that another page is connected to does not advertise. */
const getFree = () =>
  near.filter(({ deviceUuid, isConnected }) => !isConnected || connections.has(deviceUuid));

/**
 * The key depends on the order of properties. Places are therefore built anew as device, service,
 * characteristic before they get here; another order would miss the subscription.
 */
const keyOf = (place: object): string => JSON.stringify(Object.values(place));

/**
 * `delete` gives false for a device without a connection, so the end is told once even if the
 * server reports it as well.
 */
function endConnection(deviceUuid: string): void {
  if (connections.delete(deviceUuid)) events?.onDisconnected(deviceUuid, "The device is out of reach");
}

function hear(message: VirtualMessage): void {
  if (message.type === "near") {
    // The message replaces the whole list, and running searches hear of each free device again.
    near = message.devices;
    for (const device of getFree()) found.tell(describe(device));
  } else if (message.type === "value") {
    const { deviceUuid, serviceUuid, characteristicUuid } = message;
    const place = { deviceUuid, serviceUuid, characteristicUuid };
    if (connections.get(deviceUuid)?.subscribed.has(keyOf(place)))
      events?.onValue(place, unhex(message.value));
  } else if (message.type === "ended") endConnection(message.deviceUuid);
  else {
    waiting.get(message.id)?.(message);
    waiting.delete(message.id);
  }
}

/**
 * The socket goes first, so that requests made in answer to these events fail at once. The made-up
 * answers carry an error, which rejects the promises still waiting; without them, callers would
 * wait forever.
 */
function lose(): void {
  socket = undefined;
  near = [];
  for (const [id, answer] of waiting) answer({ type: "answer", id, error: "The line has ended" });
  waiting.clear();
  for (const deviceUuid of connections.keys()) endConnection(deviceUuid);
}

/** Whether a local server has devices for this page. */
export const isOffered = (): Promise<boolean> => {
  opening ??= new Promise((resolve) => {
    const line = openVirtualDevice(`${virtualProbes}/air`);
    line.addEventListener("message", ({ data }) => {
      socket = line;
      noteServer();
      hear(JSON.parse(String(data)) as VirtualMessage);
      resolve(true);
    });
    line.addEventListener("close", () => {
      // Forgotten before the retry, which would otherwise get the old result instead of a new
      // line.
      opening = undefined;
      resolve(false);
      retry();
      // A line that never brought a message has no devices or connections to lose, and its end
      // changes no state.
      if (socket !== line) return;
      lose();
      events?.onAdapterState("BLE_UNAVAILABLE");
    });
  });
  return opening;
};

const retry = createRetry(async () => {
  if (!socket && (await isOffered())) events?.onAdapterState("BLE_POWERED_ON");
});

const ask = (request: WithoutId<VirtualRequest>): Promise<Answer> =>
  new Promise((resolve, reject) => {
    // Thrown inside the promise's executor, this rejects the promise rather than reaching the
    // caller directly.
    if (!socket) throw new UnknownDevice("The line has ended");
    const id = ++requests;
    waiting.set(id, (answer) => (answer.error ? reject(new Error(answer.error)) : resolve(answer)));
    socket.send(JSON.stringify({ id, ...request }));
  });

export const isVirtual = (deviceUuid: string): boolean =>
  near.some((device) => device.deviceUuid === deviceUuid);

export const virtualDriver: BleDriver = {
  start: (given) => void (events = given),
  getAdapterState: async () => ((await isOffered()) ? "BLE_POWERED_ON" : "BLE_UNSUPPORTED"),
  getKnownDevices: async () => getFree().map(describe),
  async scan(services, onFound) {
    const report = onlyWith(services, onFound);
    for (const device of getFree()) report(describe(device));
    return found.add(report);
  },
  // The answer brings all services with their characteristics, so listing them later needs no
  // further request.
  async connect(deviceUuid) {
    const { services = {} } = await ask({ ask: "connect", deviceUuid });
    connections.set(deviceUuid, { services, subscribed: new Set() });
  },
  async disconnect(deviceUuid) {
    await ask({ ask: "disconnect", deviceUuid });
    endConnection(deviceUuid);
  },
  getServices: async (deviceUuid) => Object.keys(connections.get(deviceUuid)?.services ?? {}),
  getCharacteristics: async (deviceUuid, serviceUuid) =>
    connections.get(deviceUuid)?.services[serviceUuid] ?? [],
  read: async (place) => unhex((await ask({ ask: "read", ...place })).value ?? ""),
  packetSize: 512,
  async write(place, bytes) {
    await ask({ ask: "write", ...place, value: hex(bytes) });
  },
  // Noted before the server is asked, since `hear` drops values without a subscription and the
  // first may come ahead of the answer. Switching off sends nothing: later values are just dropped
  // here.
  async notify({ deviceUuid, serviceUuid, characteristicUuid }, isOn) {
    const place = { deviceUuid, serviceUuid, characteristicUuid };
    connections.get(deviceUuid)?.subscribed[isOn ? "add" : "delete"](keyOf(place));
    if (isOn) await ask({ ask: "subscribe", ...place });
  },
  setMtu: async () => 512,
};
