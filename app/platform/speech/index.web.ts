import type { Speech } from "./types";

export type * from "./types";

export const speech: Speech = {
  speak(text) {
    const utterance = new SpeechSynthesisUtterance(text);
    utterance.lang = document.documentElement.lang;
    speechSynthesis.speak(utterance);
  },
};
