/** Small texts that outlive a restart: settings, the last route, pending work. Not for secrets. */
export interface KeyValue {
  get(key: string): Promise<string | null>;
  /** Resolves when the value is stored, so that an end of the process right after loses nothing. */
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
  allKeys(): Promise<readonly string[]>;
  clear(): Promise<void>;
}
