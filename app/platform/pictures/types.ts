import type { OutputImage } from "../camera/types";

/** A part of a picture, as shares of its width and height. */
interface Part {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
}

export interface Pictures {
  /**
   * Lets people choose from the pictures that the device keeps. Gives copies, which are the caller's to remove, and none
   * when nothing was chosen. The path of a film ends in "mp4" or "mov", that of a picture has no ending.
   */
  choose(options: { readonly multiple: boolean; readonly withFilms?: boolean }): Promise<readonly string[]>;
  /**
   * Writes a picture anew as a JPEG for each output, upright whichever way the camera was held. The picture itself stays.
   * `quality` goes up to 1.
   */
  fit(path: string, outputs: readonly OutputImage[], quality: number): Promise<readonly string[]>;
  /**
   * Whether the device knows this kind of picture. Asked after a failure: if so, that had another reason, such as a full
   * disk, and another try may work.
   */
  canRead(path: string): Promise<boolean>;
  /** Writes a part of a picture as a JPEG of just that size. The picture itself stays. */
  crop(path: string, part: Part, output: OutputImage): Promise<string>;
}
