import type { Speech } from "./types";

export type * from "./types";

export const speech: Speech = {
  speak(text, language) {
    const utterance = new SpeechSynthesisUtterance(text);
    utterance.lang = language;
    speechSynthesis.speak(utterance);
  },
};
