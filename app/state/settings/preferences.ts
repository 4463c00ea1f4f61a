import { isRecord, type JsonRecord } from "../../core/records/json";

/** What this device's people prefer: one JSON document in its row of `Device`. Other versions may add to it. */
export interface Preferences {
  readonly advanced: {
    readonly announcementsOn: boolean;
    readonly clockPicturesOn: boolean;
    readonly clockPunchSoundOn: boolean;
    readonly faceDetectionOn: boolean;
    readonly schedulingOn: boolean;
    /** Null until somebody decides: a shared device has the time clock then, one of one's own does not. */
    readonly timeclockOn: boolean | null;
  };
  readonly banner: { readonly offline: { readonly visible: boolean } };
  readonly general: {
    readonly showInAppNotifications: boolean;
    readonly keepAwake: boolean;
    readonly listsAreHome: boolean;
    /** For whoever has none of their own. Null goes by the device's system. */
    readonly language: string | null;
  };
  readonly labels: {
    readonly cardSize: "small" | "large";
    readonly showFrequentlyPrinted: boolean;
  };
  readonly printers: {
    /** Serial numbers by label size, and by media profile, the preferred one first. */
    readonly priority: Readonly<Record<string, unknown>>;
    readonly bluetoothLowEnergy: boolean;
    readonly iosWifiConnect: boolean;
    readonly retries: boolean;
    /** Labels may go out while printers are looked for. */
    readonly concurrent: boolean;
  };
  readonly productsGrid: { readonly columns: readonly { readonly key: string }[] };
  readonly probe: {
    readonly stabilization: {
      readonly disabled: boolean;
      readonly sensitivity: number;
      readonly numberOfSeconds: number;
    };
    readonly recording: { readonly minChange: number; readonly minChangeEnabled: boolean };
    /** Seconds. */
    readonly notifications: { readonly displayTime: number };
  };
  readonly [group: string]: unknown;
}

export const defaultPreferences: Preferences = {
  advanced: {
    announcementsOn: true,
    clockPicturesOn: false,
    clockPunchSoundOn: true,
    faceDetectionOn: false,
    schedulingOn: true,
    timeclockOn: null,
  },
  banner: { offline: { visible: true } },
  general: { showInAppNotifications: true, keepAwake: false, listsAreHome: false, language: null },
  labels: { cardSize: "small", showFrequentlyPrinted: true },
  printers: {
    priority: {},
    bluetoothLowEnergy: true,
    iosWifiConnect: true,
    retries: true,
    concurrent: false,
  },
  productsGrid: { columns: [] },
  probe: {
    stabilization: { disabled: false, sensitivity: 0.5, numberOfSeconds: 3 },
    recording: { minChange: 1, minChangeEnabled: true },
    notifications: { displayTime: 5 },
  },
};

/** Fails for a text that is no JSON. */
export const parsePreferencesJson = (text: string | null | undefined): object =>
  text ? (JSON.parse(text) as object) : {};

const fill = (defaults: JsonRecord, stored: JsonRecord): JsonRecord => {
  const values = Object.entries(stored).map(([key, value]) => {
    const standard = defaults[key];
    if (!isRecord(standard)) return [key, value ?? standard ?? null];
    return [key, isRecord(value) ? fill(standard, value) : standard];
  });
  return { ...defaults, ...Object.fromEntries(values) };
};

/** What was never set, or stored as null, is as it is by default: every screen reads from these groups. */
export const withDefaults = (preferences: unknown): Preferences =>
  fill(defaultPreferences, isRecord(preferences) ? preferences : {}) as Preferences;

/** The document with another value at that path. Records that are missing on the way are made. */
export const setIn = (document: object, [key, ...rest]: readonly string[], value: unknown): object => {
  if (key === undefined) return document;
  const current = (document as Readonly<Record<string, unknown>>)[key];
  const inside = typeof current === "object" && current !== null ? current : {};
  return { ...document, [key]: rest.length > 0 ? setIn(inside, rest, value) : value };
};
