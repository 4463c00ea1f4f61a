import { Asset } from "expo-asset";
import { File } from "expo-file-system";
import type { ShippedFile, ShippedFiles } from "./types";

export type * from "./types";

const modules: Readonly<Record<ShippedFile, () => number>> = {
  "OpenSans-SemiBold.ttf": () => require("../../../assets/fonts/labels/OpenSans-SemiBold.ttf"),
  "OpenSans-ExtraBold.ttf": () => require("../../../assets/fonts/labels/OpenSans-ExtraBold.ttf"),
  "OpenSans-Italic.ttf": () => require("../../../assets/fonts/labels/OpenSans-Italic.ttf"),
  "OpenSans_Condensed-Regular.ttf": () =>
    require("../../../assets/fonts/labels/OpenSans_Condensed-Regular.ttf"),
  "OpenSans_Condensed-Bold.ttf": () => require("../../../assets/fonts/labels/OpenSans_Condensed-Bold.ttf"),
  "RobotoMono-Regular.ttf": () => require("../../../assets/fonts/labels/RobotoMono-Regular.ttf"),
};

export const shippedFiles: ShippedFiles = {
  async load(file) {
    const { localUri } = await Asset.fromModule(modules[file]()).downloadAsync();
    if (!localUri) throw new Error(`${file} is not there`);
    return new File(localUri).bytes();
  },
};
