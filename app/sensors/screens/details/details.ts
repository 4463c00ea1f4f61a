interface Event {
  readonly readingType?: string | null;
  readonly reading?: number | null;
}

export const hasDisconnectAlert = (events: readonly Event[]): boolean =>
  events.some(({ readingType }) => readingType === "DISCONNECT");

const LOW_BATTERY = 20;

/** Whether an alert asks for a new battery. There are others on batteries that don't. */
export const hasLowBatteryAlert = (events: readonly Event[]): boolean =>
  events.some(({ readingType, reading }) => readingType === "BATTERY" && (reading ?? 0) <= LOW_BATTERY);

export interface HistoryItem {
  readonly action?: string | null;
  readonly isActive?: boolean | null;
  readonly userReadableId?: string | null;
  /** Unix seconds. */
  readonly createTimestamp?: number | null;
}

const SHOWN_ACTIONS = ["ACTIVATE_SENSOR", "CHANGE_TEMPLATE", "DEACTIVATE_SENSOR", "REPLACE_HARDWARE"];

/** The entries of a sensor's history that are meant for people, the newest first. */
export const getShownHistory = (items: readonly HistoryItem[] | null | undefined): readonly HistoryItem[] =>
  (items ?? [])
    .filter(({ action, isActive }) => isActive && SHOWN_ACTIONS.includes(action ?? ""))
    .toSorted((one, other) => (other.createTimestamp ?? 0) - (one.createTimestamp ?? 0));
