type BackgroundStatus = "restricted" | "denied" | "available" | "unknown";

/** A moment in which the system lets the application work while nobody looks at it. */
export interface BackgroundTask {
  readonly taskId: string;
  /** The system may end an application that does not say so. */
  readonly finish: () => void;
}

interface Options {
  /** The least number of minutes between two tasks. */
  readonly interval: number;
  readonly onTask: (task: BackgroundTask) => void;
  /** The task has taken longer than the system allows. */
  readonly onTimeout: (taskId: string) => void;
}

export interface Background {
  /** To be called once, while the application's code is loaded. */
  configure(options: Options): Promise<BackgroundStatus>;
}
