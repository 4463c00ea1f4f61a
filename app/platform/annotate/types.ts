import type { Ref } from "react";
import type { OutputImage } from "../camera/types";

interface LineProps {
  /** Points on the screen. */
  readonly width: number;
  readonly color: string;
}

export interface AnnotateHandle {
  /** Removes the last line. */
  undo(): void;
  clear(): void;
  /** Writes the photo with its lines, once for each output. Gives the paths, which end in ".jpg". */
  save(): Promise<readonly string[]>;
}

export interface AnnotateProps {
  readonly ref?: Ref<AnnotateHandle>;
  /** The photo's path in the files facility. */
  readonly photo: string;
  /** How the next lines are drawn. Those that are there stay as they are. */
  readonly lineProps: LineProps;
  readonly outputImages: readonly OutputImage[];
  readonly accessibilityLabel: string;
  /** Called with the present number of lines. */
  readonly onChange?: (lines: number) => void;
  readonly onError?: (error: unknown) => void;
}

interface Point {
  readonly x: number;
  readonly y: number;
}

/** A drawn line, with its width and points in pixels of the photo. */
export interface Line extends LineProps {
  readonly points: readonly Point[];
}

/** Where a photo lies in a frame that shows all of it, and how large one of its pixels is there. */
export const fit = (photo: Size, frame: Size): Point & { readonly scale: number } => {
  const scale = Math.min(frame.width / photo.width, frame.height / photo.height);
  return { scale, x: (frame.width - photo.width * scale) / 2, y: (frame.height - photo.height * scale) / 2 };
};

interface Size {
  readonly width: number;
  readonly height: number;
}
