/** What a person reads where the application cannot take itself off the screen. */
export interface ClosedNotice {
  readonly text: string;
  readonly openAgain: string;
}

export interface Restart {
  /** Starts the application anew, with nothing left of its memory. */
  restart(): void;
  /** Ends the application. */
  exit(notice: ClosedNotice): void;
  /**
   * A pull or a key has the browser load the page again, and what somebody has entered is gone. It asks them first, until the
   * given function is called. The application's own restart waits for nobody.
   */
  guard(): () => void;
}
