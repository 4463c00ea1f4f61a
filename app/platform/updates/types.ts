/** A version of the application's code that was brought onto the device without the store. */
export interface Patch {
  /** A text that begins with the patch's number. */
  readonly description?: string;
}

/** The state of an update. */
export type UpdateStatus =
  | "CHECKING_FOR_UPDATE"
  | "DOWNLOADING_PACKAGE"
  | "INSTALLING_UPDATE"
  | "UP_TO_DATE"
  | "UPDATE_INSTALLED"
  | "UNKNOWN_ERROR";

export interface Updates {
  subscribe(listener: (status: UpdateStatus) => void): () => void;
  /** The running patch, if there is one. */
  runningPatch(): Promise<Patch | null>;
  /**
   * Starts the newest version if it is on the device already. That can take a while, so `mayRestart` says whether nobody has
   * begun to work meanwhile. Where the newest one runs, the files of older ones go.
   */
  finishUpdate(mayRestart: () => boolean): Promise<void>;
  /** Whether there is a newer version than the one that runs. */
  check(): Promise<boolean>;
  /** Downloads the newer version, without starting it. */
  download(): Promise<void>;
  /** Gets the newest version and starts it. */
  install(): Promise<"done" | "unavailable">;
}
