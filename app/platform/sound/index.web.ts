import type { Sound, Sounds } from "./types";

export type * from "./types";

const soundOf = (audio: HTMLAudioElement): Sound => ({
  async play({ repeat = false, signal } = {}) {
    audio.loop = repeat;
    const isOver = new Promise<boolean>((resolve) => {
      audio.addEventListener("ended", () => resolve(true));
      // The system pauses it, as for a call, and may never let it go on.
      audio.addEventListener("pause", () => resolve(true));
      audio.addEventListener("error", () => resolve(false));
      signal?.addEventListener("abort", () => resolve(true));
    });
    try {
      if (signal?.aborted) return true;
      // Fails until somebody has touched the page.
      await audio.play();
      return await isOver;
    } catch {
      return false;
    } finally {
      audio.pause();
      audio.removeAttribute("src");
    }
  },
});

export const sounds: Sounds = {
  load: (file) =>
    new Promise((resolve, reject) => {
      const audio = new Audio(`/sounds/${encodeURIComponent(file)}`);
      audio.addEventListener("canplaythrough", () => resolve(soundOf(audio)), { once: true });
      const fail = () => reject(new Error(audio.error?.message || `${file} could not be loaded`));
      audio.addEventListener("error", fail, { once: true });
      audio.load();
    }),
};
