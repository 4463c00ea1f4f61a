export interface SystemAlert {
  /** Opens the system's own dialog with one button, and returns at once. */
  show(title: string, text: string): void;
}
