import { liveConnections, type LiveRecord } from "./connections";

// What became of the server's commands travels on the live line alone: the regular synchronisation does not take it along.

const waiting = new Map<string, readonly LiveRecord[]>();

/** Without a line it waits for the next one. */
export function sendOutcome(locationId: string, record: LiveRecord): void {
  const line = liveConnections.get(locationId);
  if (line?.checkIsConnected()) line.trySyncUp(record);
  else waiting.set(locationId, [...(waiting.get(locationId) ?? []), record]);
}

/** For each line, as soon as it stands. */
export function sendWaitingOutcomes(locationId: string): void {
  const records = waiting.get(locationId) ?? [];
  waiting.delete(locationId);
  if (records.length > 0) liveConnections.get(locationId)?.trySyncUp(records);
}
