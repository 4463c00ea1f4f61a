import type { TableRows } from "../app/http/syncHttpClient";
import type { Tokens } from "./connection/tokens";
import type { LocationDatabase } from "./data/locationDatabase";
import type { Registry } from "./data/registry";
import type { Faults } from "./faults";

export interface Services {
  readonly registry: Registry;
  readonly tokens: Tokens;
  readonly faults: Faults;
  readonly filesFolder: string;
  /** Milliseconds. */
  readonly now: () => number;
  /** The location's tables, with the lists of the day in them. */
  readonly database: (locationId: string) => LocationDatabase;
  /**
   * Results of mutations, by who asked and the mutation's own id: when an answer got lost, the mutation is not carried
   * out twice.
   */
  readonly carriedOut: Map<string, Promise<object>>;
  /** Tells the location's connected devices at once; the others hear of it at their next sync. */
  readonly pushRows: (locationId: string, updates: readonly TableRows[], exceptDeviceId?: string) => void;
  readonly removeDevice: (deviceId: string) => void;
}
