import { getRandomBytes } from "expo-crypto";
import type { Random } from "./types";

export type * from "./types";

export const random: Random = { bytes: getRandomBytes };
