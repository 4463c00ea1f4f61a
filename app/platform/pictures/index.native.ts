import { ImageManipulator } from "expo-image-manipulator";
import { launchImageLibraryAsync } from "expo-image-picker";
import { writePictures } from "../camera/writePictures";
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
  async fit(path, outputs, quality) {
    // Writing takes its source away.
    const copy = newPath();
    await files.copy(path, copy);
    const uri = await files.address(copy);
    const { width, height } = await ImageManipulator.manipulate(uri).renderAsync();
    return writePictures({ uri, width, height }, outputs, quality);
  },
};
