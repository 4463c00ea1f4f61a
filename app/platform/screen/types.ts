export interface Screen {
  /** Resolves to "unavailable" where the platform cannot keep the screen on. */
  keepAwake(on: boolean): Promise<"done" | "unavailable">;
  /** Takes away what covers the screen until the first picture of the application is there. */
  hideSplash(): void;
  /** The width of the application's window, in points. */
  width(): number;
  /** How many times as large as usual people want their texts, where the system doesn't see to it by itself. */
  textScale(): number;
  /** The name of a font, with those that the system has for letters which it lacks. */
  fontFamily(name: string): string;
}
