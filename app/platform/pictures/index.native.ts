import { File } from "expo-file-system";
import { ImageManipulator } from "expo-image-manipulator";
import { launchImageLibraryAsync } from "expo-image-picker";
import { CAPTURED_PATH } from "../camera/types";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";
import type { Pictures } from "./types";

const newPath = () => `${CAPTURED_PATH}/${hex(random.bytes(16))}`;

export const pictures: Pictures = {
  async choose({ multiple }) {
    const { assets } = await launchImageLibraryAsync({ allowsMultipleSelection: multiple, quality: 1 });
    const paths: string[] = [];
    for (const { uri } of assets ?? []) {
      const path = newPath();
      const chosen = new File(uri);
      await files.write(path, await chosen.bytes());
      chosen.delete();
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
