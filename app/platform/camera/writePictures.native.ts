import { File } from "expo-file-system";
import { ImageManipulator, SaveFormat } from "expo-image-manipulator";
import { adopt } from "../files";
import { CAPTURED_PATH, type OutputImage } from "./types";

interface Picture {
  readonly uri: string;
  readonly width: number;
  readonly height: number;
}

/** Fits a picture into each output, writes it as a JPEG, whose quality goes up to 1, and removes the original. */
export async function writePictures(
  picture: Picture,
  outputs: readonly OutputImage[],
  quality = 0.88,
): Promise<readonly string[]> {
  const paths: string[] = [];
  // One by one: a full picture takes much of a tablet's memory.
  for (const { width, height, filename } of outputs) {
    const scale = Math.min(1, width / picture.width, height / picture.height);
    const image = await ImageManipulator.manipulate(picture.uri)
      .resize({ width: Math.round(picture.width * scale) })
      .renderAsync();
    const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    const path = `${CAPTURED_PATH}/${filename}.jpg`;
    await adopt(uri, path);
    paths.push(path);
  }
  new File(picture.uri).delete();
  return paths;
}
