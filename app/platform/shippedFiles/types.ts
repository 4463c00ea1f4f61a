const SHIPPED_FILES = [
  "OpenSans-SemiBold.ttf",
  "OpenSans-ExtraBold.ttf",
  "OpenSans-Italic.ttf",
  "OpenSans_Condensed-Regular.ttf",
  "OpenSans_Condensed-Bold.ttf",
  "RobotoMono-Regular.ttf",
] as const;

/** A file that came with the application, in assets/fonts/labels. */
export type ShippedFile = (typeof SHIPPED_FILES)[number];

export interface ShippedFiles {
  load(file: ShippedFile): Promise<Uint8Array>;
}
