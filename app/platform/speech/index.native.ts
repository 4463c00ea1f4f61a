import { speak } from "expo-speech";
import type { Speech } from "./types";

export type * from "./types";

export const speech: Speech = { speak: (text, language) => speak(text, { language }) };
