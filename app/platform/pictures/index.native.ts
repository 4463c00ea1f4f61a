import { ImageManipulator } from "expo-image-manipulator";
import { launchImageLibraryAsync } from "expo-image-picker";
import { writeJpeg, writePictures } from "../camera/writePictures";
import { adopt, files } from "../files";
import { newPath, takeOver } from "./takeOver.native";
import type { Pictures } from "./types";

export const pictures: Pictures = {
  async choose({ multiple, withFilms = false }) {
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: withFilms ? ["images", "videos"] : "images",
      allowsMultipleSelection: multiple,
      quality: 1,
    });
    const paths: string[] = [];
    for (const { uri, type } of assets ?? []) {
      if (type === "video") {
        paths.push(await takeOver(uri));
        continue;
      }
      const path = newPath();
      await adopt(uri, path);
      paths.push(path);
    }
    return paths;
  },
  fit: async (path, outputs, quality) => writePictures(await files.address(path), outputs, quality),
  async canRead(path) {
    // A single pixel never fails for want of memory.
    const size = { maxWidth: 1, maxHeight: 1 };
    return ImageManipulator.manipulate(await files.address(path), size)
      .renderAsync()
      .then(
        () => true,
        () => false,
      );
  },
  async crop(path, { left, top, width, height }, output) {
    const whole = await ImageManipulator.manipulate(await files.address(path)).renderAsync();
    const part = {
      originX: Math.floor(left * whole.width),
      originY: Math.floor(top * whole.height),
      width: Math.floor(width * whole.width),
      height: Math.floor(height * whole.height),
    };
    const size = { width: output.width, height: output.height };
    const image = await ImageManipulator.manipulate(whole).crop(part).resize(size).renderAsync();
    return writeJpeg(image, output.filename);
  },
};
