/** A row of a table, to be sent at once. */
export interface LiveRecord {
  readonly table: string;
  readonly row: Readonly<Record<string, unknown>>;
}

/** A line to the server, for those who have something to send. */
export interface LiveConnection {
  checkIsConnected(): boolean;
  trySyncUp(records?: LiveRecord | readonly LiveRecord[]): void;
  /** Lets the client make a new line, as after a change of the network. */
  forceReconnect(): void;
  disconnect(): void;
}

/** The live-sync connections of this run, by location. */
export const liveConnections = new Map<string, LiveConnection>();
