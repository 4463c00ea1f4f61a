import { isRecord, type JsonRecord } from "../../core/records/json";

/**
 * The preferences of this device: one JSON text in its row of `Device`. Other versions of the application may add to
 * it.
 */
export interface Preferences {
  readonly advanced: {
    readonly announcementsOn: boolean;
    readonly clockPicturesOn: boolean;
    readonly clockPunchSoundOn: boolean;
    readonly faceDetectionOn: boolean;
    readonly schedulingOn: boolean;
    /** Null until somebody decides. A shared device then has the time clock, a personal one doesn't. */
    readonly timeclockOn: boolean | null;
  };
  readonly banner: { readonly offline: { readonly visible: boolean } };
  readonly general: {
    readonly showInAppNotifications: boolean;
    readonly keepAwake: boolean;
    readonly listsAreHome: boolean;
    /** For people without a language of their own. Null means that of the system. */
    readonly language: string | null;
  };
  readonly labels: {
    readonly cardSize: "small" | "large";
    readonly showFrequentlyPrinted: boolean;
  };
  readonly printers: {
    /**
     * The serial numbers of the printers that people have chosen, for each label size, the last choice first. What older
     * versions stored as `priority` doesn't count: that was the printer of the last label.
     */
    readonly chosen: Readonly<Record<string, readonly string[]>>;
    readonly bluetoothLowEnergy: boolean;
    readonly iosWifiConnect: boolean;
    readonly retries: boolean;
    /** Labels may be printed while the device looks for printers. */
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
    chosen: {},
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

/** Throws if the text is no JSON. */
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

/** The preferences with defaults for all that are missing or null, since screens read every group. */
export const withDefaults = (preferences: unknown): Preferences =>
  fill(defaultPreferences, isRecord(preferences) ? preferences : {}) as Preferences;

/** A copy of the document with a new value at this path. Missing groups are added. */
export const setIn = (document: object, [key, ...rest]: readonly string[], value: unknown): object => {
  if (key === undefined) return document;
  const current = (document as Readonly<Record<string, unknown>>)[key];
  const inside = typeof current === "object" && current !== null ? current : {};
  return { ...document, [key]: rest.length > 0 ? setIn(inside, rest, value) : value };
};
