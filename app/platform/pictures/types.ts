import type { OutputImage } from "../camera/types";

export interface Pictures {
  /**
   * Lets people choose from the pictures that the device keeps. Gives copies, which are the caller's to remove, and none
   * when nothing was chosen.
   */
  choose(options: { readonly multiple: boolean }): Promise<readonly string[]>;
  /** Writes a picture anew as a JPEG for each output. The picture itself stays. `quality` goes up to 1. */
  fit(path: string, outputs: readonly OutputImage[], quality: number): Promise<readonly string[]>;
}
