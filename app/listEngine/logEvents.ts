/*
 * Holds the names of log entries and logs events, either at a single moment or over a span of
 * time. A timed event keeps the follow-up that logLists returned at its start; calling that
 * follow-up writes the end entry, and dropping it makes the logger ready for another round. At
 * most one span is open per logger.
 */
import { type FollowUp, type LogFields, logLists } from "../core/logging";

// Names of log entries. People search the logs for them, so they never change.
export const ITEM_TYPE_ACTION_RESPONSE = "itemTypeActionResponse";
const EXCESSIVE_RENDERS_DETECTED = "excessiveRendersDetected";
export const TEMPERATURE_MEASUREMENT_SOURCE = "temperatureMeasurementSource";
export const TEMPERATURE_MEASUREMENT_SOURCE_OVERRIDE = "temperatureMeasurementSourceOverride";
export const PROBE_UPDATE_MEASUREMENT_ITEM_RESULT = "probeUpdateMeasurementItemResult";
export const PROBE_UPDATE_MEASUREMENT_ITEM_RESULT_FAIL_DETECTED =
  "probeUpdateMeasurementItemResultFailDetected";
export const PROBE_STABILIZATION_TIME = "probeStabilizationTime";
export const CORRECTIVE_ACTION_LIST_GENERATED = "corrective action list generated";
export const SELECT_PROBE_MODAL_OPENED = "selectProbeModal opened";
export const SELECT_PROBE_MODAL_CLOSED = "selectProbeModal closed";
export const REVIEW_FILTERS = "reviewFilters";
export const FETCHING_ITEMS_ERROR = "fetchingItemsError";
export const MISSING_ITEM_DATA = "missingItemData";
export const MISSING_ITEM_DATA_LOG_FAILED = "missingItemDataLogFailed";
export const MISSING_MODAL_ITEM_FAILED = "missingModalItemFailed";
export const LIST_HISTORY_BUTTON = "openListHistoryPressed";

/**
 * The follow-up is discarded, since this event has no end to log.
 */
export const logExcessiveRenders = (component: string, renders: number, timeDelta: number): void =>
  void logLists(EXCESSIVE_RENDERS_DETECTED, { component, renders, timeDelta });

/**
 * Checked on construction, so that a wrong signature fails there and not later, when the event is
 * logged.
 */
const requireText = (value: unknown, name: string): string => {
  if (typeof value !== "string") throw new Error(`${name} Signature must be a valid string`);
  return value;
};

/** Logs how long something takes, for example how long a dialog is open. */
export class TimedEventLogger {
  private readonly startSignature: string;
  private readonly endSignature: string;
  /**
   * Null means that no event is open; start, end and reset all rely on this.
   */
  private log: FollowUp | null = null;

  constructor(startSignature: string, endSignature: string) {
    this.startSignature = requireText(startSignature, "Start");
    this.endSignature = requireText(endSignature, "End");
  }

  // An arrow function, since it is passed on as a callback.
  readonly start = (payload?: LogFields): void => {
    // While an event is open, a second start is ignored: logLists is not called, the new payload
    // is not built, and the time still counts from the first start.
    this.log ??= logLists(this.startSignature, this.buildPayload(payload));
  };

  /**
   * Without an open event the optional call is skipped together with its payload. The reset
   * afterwards makes a second end silent and lets the next start open a new event.
   */
  readonly end = (payload?: LogFields): void => {
    this.log?.(this.endSignature, this.buildPayload(payload));
    this.reset();
  };

  /**
   * Called on its own, it drops an open event without logging an end.
   */
  readonly reset = (): void => {
    this.log = null;
  };

  /** Subclasses add their fields here. */
  buildPayload(payload: LogFields = {}): LogFields {
    // Both start and end pass their payload through here, so an override affects both entries.
    return payload;
  }
}
