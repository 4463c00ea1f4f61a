/*
 * Serves requests to Bluetooth Low Energy devices on top of a platform's driver, and answers them
 * with events on channels instead of return values. Requests about a device check their parameters
 * first. Connecting, disconnecting and bonding then go straight to the driver, while the others
 * queue as steps on the open connection, through `perform` and, for a single characteristic,
 * `performOn`. The attempts, the connections and the requested ends are kept per device, and
 * decide whether a late result from the driver still counts.
 */
import { clock } from "../clock";
import { hex, unhex } from "../hex";
import { createListeners } from "../listeners";
import { type BleDriver, type DriverEvents, type FoundDevice, type Place, UnknownDevice } from "./driver";
import { createSearch } from "./search";
import {
  BLE_DEVICE_DISCOVER,
  BLE_GLOBAL,
  type BleEvent,
  type BleEventType,
  type BlePayload,
  type BluetoothLowEnergy,
  bleChannelOf,
} from "./types";
import { longUuid } from "./uuids";

const textOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/**
 * Without the format `hex` the value is sent as UTF-8 text: "00ff10" makes 3 bytes as `hex`, but 6
 * as text.
 */
const bytesOf = (value: string, format?: string): Uint8Array =>
  format === "hex" ? unhex(value) : new TextEncoder().encode(value);

/** The most bytes that a value of a device can have. */
const LONGEST_VALUE = 512;

/**
 * Made anew each time a device connects, so that found services and a settled packet size don't
 * outlive the connection they belong to.
 */
interface Connection {
  /** The running step. The next one waits for it, since browsers refuse two at a time. */
  turn: Promise<void>;
  /**
   * Bytes per write: the driver's figure at first, then whatever `setMtu` brings.
   */
  packetSize: number;
  /** The services with their characteristics, as far as somebody has asked for those. */
  readonly services: Map<string, readonly string[] | undefined>;
}

/** Turns what a platform can do into requests and events. */
export function createCentral(driver: BleDriver): BluetoothLowEnergy {
  // One list serves all channels. `subscribe` picks the events of its channel and takes the
  // channel off before passing them on.
  const events = createListeners<BleEvent & { readonly channel: string }>();
  const tell = (channel: string, type: BleEventType, payload: BlePayload = {}) =>
    events.tell({ channel, type, payload });
  const tellOf = (deviceUuid: string, type: BleEventType, payload: BlePayload = {}) =>
    tell(bleChannelOf(deviceUuid), type, { deviceUuid, ...payload });

  // Values that were read and those that come by themselves give the same event, so listeners
  // can't tell them apart.
  const tellValue: DriverEvents["onValue"] = ({ deviceUuid, ...place }, bytes) =>
    tellOf(deviceUuid, "BLE_READ_CHARACTERISTIC", { ...place, value: hex(bytes) });

  /** The latest attempt to connect to each device. Results of older ones are ignored. */
  const connecting = new Map<string, object>();
  // A device is not here and in `connecting` at once: `finish` removes the attempt before it adds
  // the connection.
  const connections = new Map<string, Connection>();
  /** Devices whose disconnection was requested. Some platforms don't report that end, so it is reported here. */
  const ending = new Set<string>();
  // Both the driver and `disconnectFromDevice` may report the same end. The first report clears
  // both entries, so the second finds nothing and stays silent. An end during an attempt that
  // nobody has given up is silent too, since the attempt tells its own result.
  const endConnection = (deviceUuid: string, error?: string) => {
    const wasOpen = connections.delete(deviceUuid);
    const wasEnding = ending.delete(deviceUuid);
    if (wasOpen || wasEnding) tellOf(deviceUuid, "BLE_DISCONNECTED", { error });
  };

  let hasStarted = false;
  const start = () => {
    // A second start would double events: the browser's driver, for one, adds a listener for the
    // adapter each time.
    if (hasStarted) return;
    hasStarted = true;
    driver.start({
      onAdapterState: (state) => tell(BLE_GLOBAL, state),
      onValue: tellValue,
      onDisconnected: endConnection,
    });
  };

  const tellAdapterState = async (): Promise<void> => {
    // A driver that fails to give its state counts as unavailable, so that `init` is answered
    // either way.
    tell(BLE_GLOBAL, await driver.getAdapterState().catch(() => "BLE_UNAVAILABLE" as const));
    // Without `isLocationOff` this is undefined, and a failed check counts as false. Neither tells
    // anything.
    if (await driver.isLocationOff?.().catch(() => false)) tell(BLE_GLOBAL, "BLE_LOCATION_UNAVAILABLE");
  };

  /** Reports a missing parameter: the compiler does not see what callers in plain script leave out. */
  const isComplete = (request: object, ...names: readonly string[]): boolean => {
    const { deviceUuid = "", ...others } = request as Readonly<Record<string, string>>;
    // Goes by truthiness, so 0 and empty texts count as missing too. Only the first missing name
    // is reported.
    const parameter = names.find((name) => !{ deviceUuid, ...others }[name]);
    if (parameter) tellOf(deviceUuid, "BLE_MISSING_PARAMETER", { parameter });
    return parameter === undefined;
  };

  /** Runs a step, and reports an error as the event `failure`. */
  const perform = (
    { deviceUuid, serviceUuid, characteristicUuid }: BlePayload & { readonly deviceUuid: string },
    failure: BleEventType,
    step: (connection: Connection, about: BlePayload) => Promise<void>,
  ): void => {
    // Looked up when the request is made, not when its turn comes. A step therefore keeps this
    // object even if the connection ends while it waits.
    const connection = connections.get(deviceUuid);
    if (!connection) return tellOf(deviceUuid, "BLE_DEVICE_NOT_CONNECTED");
    const about = {
      ...(serviceUuid && { serviceUuid: longUuid(serviceUuid) }),
      ...(characteristicUuid && { characteristicUuid: longUuid(characteristicUuid) }),
    };
    // The error is caught before the promise becomes the new `turn`, so one failed step doesn't
    // stop those queued behind it.
    connection.turn = connection.turn
      .then(() => step(connection, about))
      .catch((error: unknown) => tellOf(deviceUuid, failure, { ...about, error: textOf(error) }));
  };

  /** The same for one characteristic, if the device has it. */
  const performOn = (
    request: Place,
    failure: BleEventType,
    step: (place: Place, connection: Connection) => Promise<BleEventType | void>,
  ): void => {
    if (!isComplete(request, "deviceUuid", "serviceUuid", "characteristicUuid")) return;
    const { deviceUuid } = request;
    perform(request, failure, async (connection, about) => {
      const { serviceUuid = "", characteristicUuid = "" } = about;
      const { services } = connection;
      // An empty map means that no discovery has filled it yet. The request then goes to the
      // driver, which has to find out by itself.
      if (services.size > 0 && !services.has(serviceUuid))
        return tellOf(deviceUuid, "BLE_SERVICE_NOT_FOUND", about);
      // Compared with false on purpose: characteristics that nobody has asked for give undefined,
      // and the request goes on.
      if (services.get(serviceUuid)?.includes(characteristicUuid) === false)
        return tellOf(deviceUuid, "BLE_CHARACTERISTIC_NOT_FOUND", about);
      // A step gives the event that tells its success, or nothing where the value is the answer,
      // as in reading.
      const done = await step({ deviceUuid, serviceUuid, characteristicUuid }, connection);
      if (done) tellOf(deviceUuid, done, about);
    });
  };

  const tellFound = ({ deviceUuid, ...device }: FoundDevice, groupId?: string) =>
    tell(BLE_DEVICE_DISCOVER, "BLE_FOUND", { deviceUuid, ...device, groupId });

  const search = createSearch(driver, {
    onStarted: () => tell(BLE_DEVICE_DISCOVER, "BLE_DISCOVERY_STARTED"),
    onFound: tellFound,
    onFinished: () => tell(BLE_DEVICE_DISCOVER, "BLE_DISCOVERY_FINISHED"),
  });

  return {
    subscribe: (channel, listener) =>
      events.add(({ channel: told, ...event }) => told === channel && listener(event)),
    init() {
      start();
      void tellAdapterState();
    },
    // Tells known devices as found without a search, and tells nothing if the driver fails. The
    // arrow around `tellFound` is needed, since `forEach` would pass the index as `groupId`.
    getDiscoveredDevices: () =>
      void driver.getKnownDevices().then(
        (devices) => devices.forEach((device) => tellFound(device)),
        () => {},
      ),
    discoverDevices(discovery) {
      start();
      search.begin(discovery);
    },
    cancelDiscovery: search.cancel,

    connectToDevice(request) {
      if (!isComplete(request, "deviceUuid", "timeout")) return;
      start();
      const { deviceUuid, timeout } = request;
      if (connections.has(deviceUuid)) return tellOf(deviceUuid, "BLE_CONNECTED");
      // A second request waits for the result of the first attempt.
      if (connecting.has(deviceUuid)) return;
      // Holds nothing and serves only as an identity, which tells this attempt from a later one to
      // the same device.
      const attempt = {};
      connecting.set(deviceUuid, attempt);
      /** Gives false when the attempt was given up before. */
      const finish = (type: BleEventType, error?: string): boolean => {
        // Disconnecting, the timeout or an earlier result has removed the attempt, or a newer one
        // has taken its place.
        if (connecting.get(deviceUuid) !== attempt) return false;
        connecting.delete(deviceUuid);
        clock.clearTimeout(timer);
        if (type === "BLE_CONNECTED")
          connections.set(deviceUuid, {
            turn: Promise.resolve(),
            packetSize: driver.packetSize,
            services: new Map(),
          });
        tellOf(deviceUuid, type, { error });
        return true;
      };
      const giveUp = () => void driver.disconnect(deviceUuid).catch(() => {});
      const timer = clock.setTimeout(() => {
        if (finish("BLE_CONNECT_FAILED", "The device has not answered")) giveUp();
      }, timeout);
      driver.connect(deviceUuid).then(
        () => {
          // The driver may succeed after the attempt was given up. With a timeout of 1000 and an
          // answer at 1500, the failure has already been told, so the device is disconnected
          // again. A newer attempt or connection prevents that, because `disconnect` goes by
          // device and would end it too.
          const isWanted =
            finish("BLE_CONNECTED") || connecting.has(deviceUuid) || connections.has(deviceUuid);
          if (!isWanted) giveUp();
        },
        (error: unknown) => {
          const type = error instanceof UnknownDevice ? "BLE_DEVICE_NOT_FOUND" : "BLE_CONNECT_FAILED";
          finish(type, textOf(error));
        },
      );
    },
    disconnectFromDevice(request) {
      if (!isComplete(request, "deviceUuid")) return;
      const { deviceUuid } = request;
      // Removed at once, so that nothing more is written and a running attempt can't succeed.
      connections.delete(deviceUuid);
      connecting.delete(deviceUuid);
      // Has to be marked before the driver is asked: with the connection already removed,
      // `endConnection` would otherwise have no reason to tell the end.
      ending.add(deviceUuid);
      const end = () => endConnection(deviceUuid);
      // A failure is told as an end as well, since the connection no longer exists for this code.
      driver.disconnect(deviceUuid).then(end, end);
    },

    discoverServices(request) {
      if (!isComplete(request, "deviceUuid")) return;
      const { deviceUuid } = request;
      perform({ deviceUuid }, "BLE_SERVICE_DISCOVERY_FAILED", async ({ services }) => {
        tellOf(deviceUuid, "BLE_SERVICE_DISCOVERY_STARTED");
        const found = await driver.getServices(deviceUuid);
        // Asking again keeps the characteristics found earlier. The driver's ids become the keys,
        // and `performOn` looks them up in the long form.
        for (const service of found) services.set(service, services.get(service));
        tellOf(deviceUuid, "BLE_SERVICE_DISCOVERY_FINISHED", { services: found });
      });
    },
    discoverCharacteristics(request) {
      if (!isComplete(request, "deviceUuid", "serviceUuid")) return;
      const { deviceUuid } = request;
      perform(request, "BLE_CHARACTERISTIC_DISCOVERY_FAILED", async ({ services }, about) => {
        const { serviceUuid = "" } = about;
        tellOf(deviceUuid, "BLE_CHARACTERISTIC_DISCOVERY_STARTED", about);
        const characteristics = await driver.getCharacteristics(deviceUuid, serviceUuid);
        services.set(serviceUuid, characteristics);
        tellOf(deviceUuid, "BLE_CHARACTERISTIC_DISCOVERY_FINISHED", { ...about, characteristics });
      });
    },
    readCharacteristic: (request) =>
      performOn(request, "BLE_READ_CHARACTERISTIC_FAILED", async (place) => {
        const bytes = await driver.read(place);
        // The browser's driver gives nothing here, because its values arrive through `onValue`.
        // Others hand over the bytes, which are told now.
        if (bytes) tellValue(place, bytes);
      }),
    writeCharacteristic({ value, format, behavior = "WRITE", isWhole, ...request }) {
      performOn(request, "BLE_WRITE_CHARACTERISTIC_FAILED", async (place, { packetSize }) => {
        const bytes = bytesOf(value, format);
        const isConfirmed = !behavior.includes("NO_RESPONSE");
        // Checked before the loop, so that a value which doesn't fit into one write fails without
        // any part of it being sent.
        if (isWhole && bytes.length > LONGEST_VALUE) throw new Error("The value is too long");
        const size = isWhole ? LONGEST_VALUE : packetSize;
        // The test for 0 lets an empty value go out as one empty packet. Waiting for each write
        // keeps the packets in order: with a size of 20, 50 bytes go out from 0, 20 and 40.
        for (let at = 0; at === 0 || at < bytes.length; at += size) {
          // Once the connection has ended, the rest of the value must not reach the device.
          if (!connections.has(place.deviceUuid)) throw new Error("The connection has ended");
          await driver.write(place, bytes.subarray(at, at + size), isConfirmed);
        }
        return "BLE_WRITE_CHARACTERISTIC";
      });
    },
    setCharacteristicNotification: ({ enable, ...request }) =>
      performOn(request, "BLE_SET_CHARACTERISTIC_NOTIFY_FAILED", async (place) => {
        // Only the number 1 switches notifications on; any other value switches them off.
        await driver.notify(place, enable === 1);
        return "BLE_SET_CHARACTERISTIC_NOTIFY";
      }),
    setMtu(request) {
      if (!isComplete(request, "deviceUuid", "size")) return;
      const { deviceUuid, size } = request;
      perform({ deviceUuid }, "BLE_SET_MTU_FAILED", async (connection) => {
        // Writes queued behind this step use the new size, since they read it when their turn
        // comes.
        connection.packetSize = await driver.setMtu(deviceUuid, size);
        tellOf(deviceUuid, "BLE_SET_MTU");
      });
    },
    bondDevice(request) {
      if (!isComplete(request, "deviceUuid")) return;
      const { deviceUuid } = request;
      start();
      // A driver without `bond` counts as a success. Bonding needs no connection, and doesn't wait
      // for the steps of one.
      const bonding = driver.bond?.(deviceUuid) ?? Promise.resolve();
      bonding.then(
        () => tellOf(deviceUuid, "BLE_BOND_SUCCESS"),
        (error: unknown) => tellOf(deviceUuid, "BLE_BOND_FAILED", { error: textOf(error) }),
      );
    },

    choose: driver.choose,
  };
}
