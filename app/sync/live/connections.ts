/** A row to send at once, with the name of its table. */
export interface LiveRecord {
  readonly table: string;
  readonly row: Readonly<Record<string, unknown>>;
}

/** What senders need of the live connection. */
export interface LiveConnection {
  checkIsConnected(): boolean;
  trySyncUp(records?: LiveRecord | readonly LiveRecord[]): void;
  /** Connects anew, for example after a change of the network. */
  forceReconnect(): void;
  disconnect(): void;
}

/** The live connections by location. */
export const liveConnections = new Map<string, LiveConnection>();
