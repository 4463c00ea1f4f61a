import { files } from "../files";
import { CAPTURED_PATH, type OutputImage } from "./types";

const QUALITY = 0.88;

/** Fits a source into each output and writes it as a JPEG. */
export const writePictures = (
  source: CanvasImageSource,
  width: number,
  height: number,
  outputs: readonly OutputImage[],
): Promise<readonly string[]> =>
  Promise.all(
    outputs.map(async (output) => {
      const scale = Math.min(1, output.width / width, output.height / height);
      const canvas = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
      canvas.getContext("2d")?.drawImage(source, 0, 0, canvas.width, canvas.height);
      const path = `${CAPTURED_PATH}/${output.filename}.jpg`;
      await files.write(path, await canvas.convertToBlob({ type: "image/jpeg", quality: QUALITY }));
      return path;
    }),
  );
