import type { SyncConnection } from "./SyncConnection";

/** The live-sync connections of this run, by location. Those who only send need nothing else. */
export const liveConnections = new Map<string, SyncConnection>();
