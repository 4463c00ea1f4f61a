export interface Updates {
  /** Starts the newest version if it is on the device already. To be called while nobody has begun to work. */
  startWaiting(): Promise<void>;
  /** Gets the newest version and starts it, or leads to the store that has it. */
  install(): Promise<"done" | "unavailable">;
}
