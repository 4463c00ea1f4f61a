export interface SystemAlert {
  /** The system's own dialog with one button. Nobody waits for it. */
  show(title: string, text: string): void;
}
