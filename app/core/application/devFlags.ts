import { device } from "../../platform/device";

interface Flag {
  readonly production: boolean;
  /** In builds whose identifier says "internal". */
  readonly internal?: boolean;
}

/** Switches that are fixed with the build. What a server may switch is a feature toggle. */
const devFlags = {
  DEVELOPER: { production: false },
  TEXT_TO_SPEECH: { production: true },
  PRINTER_SETTINGS_REBOOT: { production: false },
  STORE_PERSONAL_MODE_CREDENTIALS: { production: false },
  DB_CONCURRENT_READS: { production: false },
  PUSH_NOTIFICATIONS: { production: true },
  INVARIANTS: { production: false },
  DISABLE_APP_UPDATE_CHECK: { production: false, internal: true },
  GRAPHQL_SKIP_QUEUE: { production: false, internal: true },
  LIST_GENERATION_QUEUE: { production: false, internal: true },
  LIST_CUSTOM_CATEGORY: { production: false },
  ADD_PRINTER_WORKFLOW: { production: false },
  SYNC_UPSERT_STRATEGY: { production: false },
  TURN_OFF_ALERTS: { production: false },
  FORCE_LIVE_SYNC: { production: false },
  SCHEDULING_MULTI_LOCATION_AVAILABILITIES: { production: false },
  SENSOR_PHOTOS: { production: false },
  CLOSE_WORK_ORDER_UPDATE: { production: false },
  PRINTER_DIAGNOSTICS: { production: false },
} as const satisfies Readonly<Record<string, Flag>>;

type DevFlag = keyof typeof devFlags;

const isInternalBuild = (): boolean => device.info.bundleId.includes("internal");

export const isFlagEnabled = (flag: DevFlag): boolean => {
  const entry: Flag | undefined = devFlags[flag];
  if (!entry) throw new Error(`Dev flag '${flag}' does not exist.`);
  return (isInternalBuild() ? entry.internal : undefined) ?? entry.production;
};
