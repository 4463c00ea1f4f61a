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
      // A thin strip keeps one pixel, since a canvas without height can't be written.
      const canvas = new OffscreenCanvas(Math.round(width * scale) || 1, Math.round(height * scale) || 1);
      const context = canvas.getContext("2d");
      if (!context) throw new Error("There is no memory for the picture");
      // What is transparent would otherwise be black in a JPEG, and dark writing on it lost.
      context.fillStyle = "white";
      context.fillRect(0, 0, canvas.width, canvas.height);
      context.drawImage(source, 0, 0, canvas.width, canvas.height);
      const path = `${CAPTURED_PATH}/${output.filename}.jpg`;
      await files.write(path, await canvas.convertToBlob({ type: "image/jpeg", quality }));
      return path;
    }),
  );
