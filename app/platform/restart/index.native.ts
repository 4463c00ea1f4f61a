import { reloadAppAsync } from "expo";
import { BackHandler } from "react-native";
import type { Restart } from "./types";

export type * from "./types";

export const restart: Restart = {
  restart: () => void reloadAppAsync("restart"),
  // iOS lets no application end itself; there it stays open.
  exit: () => BackHandler.exitApp(),
  guard: () => () => {},
};
