import { File } from "expo-file-system";
import { ImageManipulator, type ImageRef, SaveFormat } from "expo-image-manipulator";
import { adopt } from "../files";
import { CAPTURED_PATH, type OutputImage } from "./types";

/** Writes an image as a JPEG, whose quality goes up to 1. */
export async function writeJpeg(image: ImageRef, filename: string, quality = 0.88): Promise<string> {
  const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  const path = `${CAPTURED_PATH}/${filename}.jpg`;
  await adopt(uri, path);
  return path;
}

/** Fits a picture into each output. */
export async function writePictures(
  uri: string,
  outputs: readonly OutputImage[],
  quality?: number,
): Promise<readonly string[]> {
  const paths: string[] = [];
  // One by one, and never larger than needed: a full picture takes much of a tablet's memory.
  for (const { width, height, filename } of outputs) {
    const image = await ImageManipulator.manipulate(uri, {
      maxWidth: width,
      maxHeight: height,
    }).renderAsync();
    paths.push(await writeJpeg(image, filename, quality));
  }
  return paths;
}

/** Fits a picture that the system has just written into each output, and removes it. */
export async function takePictures(uri: string, outputs: readonly OutputImage[]): Promise<readonly string[]> {
  const paths = await writePictures(uri, outputs);
  new File(uri).delete();
  return paths;
}
