import type { Sound, Sounds } from "./types";

export type * from "./types";

/** Such as an alarm that goes on, the sound of a new list and a thermometer's beep. */
const SOUNDS_AT_ONCE = 3;

/**
 * Players for the next sounds. Safari only lets a player sound later that was loaded in a tap, or has played before. Others
 * are refused some seconds after the last tap, when most alarms come.
 */
const players: HTMLAudioElement[] = [];

const addPlayers = () => {
  while (players.length < SOUNDS_AT_ONCE) {
    const player = new Audio();
    player.load();
    players.push(player);
  }
};
addEventListener("click", addPlayers, { capture: true });

const soundOf = (player: HTMLAudioElement): Sound => ({
  async play({ repeat = false, signal } = {}) {
    player.loop = repeat;
    const isPlayed = await new Promise<boolean>((resolve) => {
      player.onended = () => resolve(true);
      // The system pauses it, as for a call, and may never let it go on.
      player.onpause = () => resolve(true);
      player.onerror = () => resolve(false);
      signal?.addEventListener("abort", () => resolve(true));
      if (signal?.aborted) resolve(true);
      // Fails until somebody has touched the page.
      else player.play().catch(() => resolve(false));
    });
    player.pause();
    player.removeAttribute("src");
    if (isPlayed) players.push(player);
    return isPlayed;
  },
});

export const sounds: Sounds = {
  load: (file) =>
    new Promise((resolve, reject) => {
      const player = players.pop() ?? new Audio();
      // iPads load no more than this before somebody has touched the page.
      player.onloadedmetadata = () => resolve(soundOf(player));
      player.onerror = () => reject(new Error(player.error?.message || `${file} could not be loaded`));
      player.src = `/sounds/${encodeURIComponent(file)}`;
    }),
};
