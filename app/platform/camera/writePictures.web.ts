import { files } from "../files";
import { CAPTURED_PATH, type OutputImage } from "./types";

/** Fits a source into each output and writes it as a JPEG, whose quality goes up to 1. */
export const writePictures = (
  source: CanvasImageSource,
  width: number,
  height: number,
  outputs: readonly OutputImage[],
  quality = 0.88,
): Promise<readonly string[]> =>
  Promise.all(
    outputs.map(async (output) => {
      const scale = Math.min(1, output.width / width, output.height / height);
      const canvas = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
      canvas.getContext("2d")?.drawImage(source, 0, 0, canvas.width, canvas.height);
      const path = `${CAPTURED_PATH}/${output.filename}.jpg`;
      await files.write(path, await canvas.convertToBlob({ type: "image/jpeg", quality }));
      return path;
    }),
  );
