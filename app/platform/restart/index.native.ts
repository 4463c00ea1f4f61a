import { reloadAppAsync } from "expo";
import { BackHandler } from "react-native";
import type { Restart } from "./types";

export type * from "./types";

export const restart: Restart = {
  restart: () => void reloadAppAsync("restart"),
  // Nobody closes or reloads an application on a device by mistake.
  askBefore: () => () => {},
  // iOS lets no application end itself; there it stays open.
  exit: () => BackHandler.exitApp(),
};
