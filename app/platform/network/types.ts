/** "wifi" stands for every connection that isn't cellular, also for a cable. */
export type NetworkType = "wifi" | "cellular" | "none" | "unknown";

export interface NetworkState {
  readonly type: NetworkType;
}

export interface Network {
  current(): Promise<NetworkState>;
  /** Reports once soon after subscribing, then on each change. Gives the function that ends it. */
  subscribe(listener: (state: NetworkState) => void): () => void;
  /** The device's address in its own network, or null where the platform does not tell. */
  ipAddress(): Promise<string | null>;
  /**
   * The name of the Wi-Fi network that the device is in, or null where there is none or the platform does not tell. An iPhone
   * first asks people whether the application may know where it is.
   */
  wifiName(): Promise<string | null>;
  /**
   * Whether the application may talk with devices in its own network. Ends when people have decided it, and fails when that
   * takes more than a minute. Null where nobody has to.
   */
  readonly isLocalNetworkAllowed: (() => Promise<boolean>) | null;
}
