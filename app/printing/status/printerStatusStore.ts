import { type InterfaceKey, PRINTABLE_INTERFACE_NAMES } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { clock } from "../../platform/clock";

// The results of status checks in this run, and the intervals between checks.

/** How closely a screen follows the printers. */
export const StatusCheckProfile = { LOW: "low", MEDIUM: "medium", HIGH: "high" } as const;
export type StatusCheckProfile = (typeof StatusCheckProfile)[keyof typeof StatusCheckProfile];

/** Milliseconds between two questions on each way, and until a printer is overdue. */
export type StatusCheckIntervals = Readonly<Record<InterfaceKey | "maxAge", number>>;

const everySeconds = (seconds: number): StatusCheckIntervals => {
  const time = seconds * 1000;
  return { USB: 10_000, WiFi: time, BT: time, BLE: time, maxAge: time };
};
const STATUS_CHECK_PROFILES: Readonly<Record<StatusCheckProfile, StatusCheckIntervals>> = {
  low: everySeconds(60),
  medium: everySeconds(30),
  high: everySeconds(15),
};

/**
 * Milliseconds. Short intervals for somebody who stands at the printer, and looks at the screen to see whether its
 * error is gone.
 */
export const CLOSE_LOOK: StatusCheckIntervals = {
  USB: 2000,
  WiFi: 2000,
  BT: 15_000,
  BLE: 15_000,
  maxAge: 5000,
};

interface StatusReading {
  readonly printerStatus: PrinterStatus;
  /** Milliseconds since 1970. */
  readonly startTime: number;
  readonly endTime: number;
}

interface InterfaceData {
  /** The last result. Without a status, the printer has not answered in time. */
  readonly lastReading: Partial<StatusReading> & { readonly timestamp: number };
  readonly raw: readonly StatusReading[];
}

interface PrinterRecord {
  readonly lastCheckTime?: number;
  readonly lastKnownStatus?: PrinterStatus;
  readonly interfaceData: Readonly<Partial<Record<InterfaceKey, InterfaceData>>>;
}

const KEPT_READINGS = 20;
/** Milliseconds. Longer than a task waits for its turn: else a printer that is switched off would stay ready. */
const QUERY_TIMEOUT = 25_000;
/** Milliseconds. Other devices forget a printer of which they hear nothing for a week. */
const SYNCED_STATUS_HOLDS = 24 * 60 * 60 * 1000;

/** Milliseconds since a time, or until it: somebody may have set the device's clock back. */
export const getDistance = (time: number): number => Math.abs(clock.now() - time);

const unknownPrinter: PrinterRecord = { interfaceData: {} };

const createPrinterStatusStore = () => {
  const printers = new Map<string, PrinterRecord>();
  const observers = new Map<string, Set<() => void>>();
  const synced = new Map<string, { readonly status: PrinterStatus; readonly time: number }>();
  const timeouts = new Map<InterfaceKey, number>();
  let profile: StatusCheckProfile | StatusCheckIntervals = StatusCheckProfile.LOW;
  let isLocked = false;

  const getIntervals = () => (typeof profile === "string" ? STATUS_CHECK_PROFILES[profile] : profile);

  const change = (
    serial: string,
    key: InterfaceKey,
    data: InterfaceData,
    changes?: Partial<PrinterRecord>,
  ) => {
    const old = printers.get(serial) ?? unknownPrinter;
    printers.set(serial, { ...old, ...changes, interfaceData: { ...old.interfaceData, [key]: data } });
    observers.get(serial)?.forEach((tell) => tell());
  };
  const getReadings = (serial: string, key: InterfaceKey) =>
    printers.get(serial)?.interfaceData[key]?.raw ?? [];

  /** The time of the last result, by default over all interfaces. 0 if there is none. */
  const getLastReadingTime = (serial: string, key?: InterfaceKey): number => {
    const { interfaceData } = printers.get(serial) ?? unknownPrinter;
    const readings = key ? [interfaceData[key]] : Object.values(interfaceData);
    return Math.max(0, ...readings.map((data) => data?.lastReading.timestamp ?? 0));
  };

  return {
    get: (serial: string): PrinterRecord | undefined => printers.get(serial),
    getStatusCheckProfile: () => profile,
    setStatusCheckProfile(next: StatusCheckProfile | StatusCheckIntervals): void {
      if (!isLocked) profile = next;
    },
    /** The interval for an interface, or without one that for the printer as a whole. */
    getStatusCheckInterval(key?: InterfaceKey): number {
      const intervals = getIntervals();
      return key ? intervals[key] : Math.min(...PRINTABLE_INTERFACE_NAMES.map((each) => intervals[each]));
    },
    getStatusCheckTimeout: (key: InterfaceKey): number => timeouts.get(key) ?? QUERY_TIMEOUT,
    setStatusCheckTimeout: (key: InterfaceKey, milliseconds: number) => void timeouts.set(key, milliseconds),
    lockStatusCheckIntervals: () => void (isLocked = true),
    unlockStatusCheckIntervals: () => void (isLocked = false),
    getLastReadingTime,
    hasExceededMaxAgeThreshold: (serial: string): boolean =>
      getDistance(getLastReadingTime(serial)) > getIntervals().maxAge,

    /** Whether the printer has not answered on this way when it was last asked there. */
    wasSilent(serial: string, key: InterfaceKey): boolean {
      const { lastReading } = printers.get(serial)?.interfaceData[key] ?? {};
      const { printerStatus = PrinterStatus.CONNECTION_ERROR } = lastReading ?? {};
      return lastReading !== undefined && printerStatus === PrinterStatus.CONNECTION_ERROR;
    },

    recordReading(serial: string, key: InterfaceKey, reading: StatusReading): void {
      const raw = [...getReadings(serial, key), reading].slice(-KEPT_READINGS);
      const { endTime: timestamp, printerStatus } = reading;
      const latest = { lastCheckTime: timestamp, lastKnownStatus: printerStatus };
      change(serial, key, { lastReading: { ...reading, timestamp }, raw }, latest);
    },
    /**
     * Notes that the printer has not answered. That counts for the intervals too, or a printer that is switched off
     * would be asked without a pause.
     */
    recordTimeout(serial: string, key: InterfaceKey, elapsed: number): void {
      const timestamp = clock.now();
      const lastReading = { startTime: timestamp - elapsed, endTime: timestamp, timestamp };
      change(serial, key, { lastReading, raw: getReadings(serial, key) });
    },

    /** The last status that was sent to the server, unless it is too old. */
    getLastSyncedStatus(deviceId: string): PrinterStatus | undefined {
      const last = synced.get(deviceId);
      return last && getDistance(last.time) < SYNCED_STATUS_HOLDS ? last.status : undefined;
    },
    setLastSyncedStatus: (deviceId: string, status: PrinterStatus) =>
      void synced.set(deviceId, { status, time: clock.now() }),

    getObservable: (serial: string) => ({
      get: () => printers.get(serial),
      subscribe: (callback: () => void): (() => void) => {
        const callbacks = observers.get(serial) ?? new Set();
        observers.set(serial, callbacks.add(callback));
        return () => void callbacks.delete(callback);
      },
    }),
    serialize: (): Readonly<Record<string, PrinterRecord>> => Object.fromEntries(printers),
  };
};

export const PrinterStatusStore = createPrinterStatusStore();
