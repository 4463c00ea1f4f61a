/** Seconds. */
export interface StartupTimes {
  /** Since 1970. */
  readonly appStartTime: number;
  /** From the start until the application's code began. */
  readonly startToMain: number;
  /** From the start of the code until the platform had launched the application. */
  readonly startToLaunched: number;
}

/** What the system tells of itself, such as {type: "MEMORY"} when memory runs low. */
export interface SystemEvent {
  readonly type?: string;
}

export interface SystemInfo {
  /** Fails on platforms that don't measure these times. */
  startupTimes(): Promise<StartupTimes>;
  /** Android's name of the application that installed this one, or null. */
  installer(): Promise<string | null>;
  /** Gives the function that ends it. */
  subscribe(listener: (event: SystemEvent | null) => void): () => void;
}
