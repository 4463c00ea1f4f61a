/** What a person reads where the application cannot take itself off the screen. */
export interface ClosedNotice {
  readonly text: string;
  readonly openAgain: string;
}

export interface Restart {
  /** Starts the application anew, with nothing left of its memory. */
  restart(): void;
  /** Has the system ask before somebody reloads or closes the application, until the given function is called. */
  askBefore(): () => void;
  /** Ends the application. */
  exit(notice: ClosedNotice): void;
}
