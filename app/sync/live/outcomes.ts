import { liveConnections, type LiveRecord } from "./connections";

// The results of the server's commands are sent over the live connection only, since syncs don't include them.

const waiting = new Map<string, readonly LiveRecord[]>();

/** Without a connection, the result waits for the next one. */
export function sendOutcome(locationId: string, record: LiveRecord): void {
  const line = liveConnections.get(locationId);
  if (line?.checkIsConnected()) line.trySyncUp(record);
  else waiting.set(locationId, [...(waiting.get(locationId) ?? []), record]);
}

/** Called when a connection was made. */
export function sendWaitingOutcomes(locationId: string): void {
  const records = waiting.get(locationId) ?? [];
  waiting.delete(locationId);
  if (records.length > 0) liveConnections.get(locationId)?.trySyncUp(records);
}
