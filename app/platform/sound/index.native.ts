import { type AudioPlayer, type AudioSource, createAudioPlayer, setAudioModeAsync } from "expo-audio";
import type { Sound, Sounds } from "./types";

export type * from "./types";

const files: Readonly<Record<string, () => AudioSource>> = {
  "airplane_chime.mp3": () => require("../../../assets/public/sounds/airplane_chime.mp3"),
  "alarm1.mp3": () => require("../../../assets/public/sounds/alarm1.mp3"),
  "alarm_cloud.mp3": () => require("../../../assets/public/sounds/alarm_cloud.mp3"),
  "alien_machine_gun.mp3": () => require("../../../assets/public/sounds/alien_machine_gun.mp3"),
  "clock_punch.mp3": () => require("../../../assets/public/sounds/clock_punch.mp3"),
  "electrical_sweep.mp3": () => require("../../../assets/public/sounds/electrical_sweep.mp3"),
  "glass_ping.mp3": () => require("../../../assets/public/sounds/glass_ping.mp3"),
  "laser_cannon.mp3": () => require("../../../assets/public/sounds/laser_cannon.mp3"),
  "metal_clang.mp3": () => require("../../../assets/public/sounds/metal_clang.mp3"),
  "pager.mp3": () => require("../../../assets/public/sounds/pager.mp3"),
  "short_beep_1.mp3": () => require("../../../assets/public/sounds/short_beep_1.mp3"),
  "short_beep_2.mp3": () => require("../../../assets/public/sounds/short_beep_2.mp3"),
  "short_beep_3.mp3": () => require("../../../assets/public/sounds/short_beep_3.mp3"),
};

const soundOf = (player: AudioPlayer): Sound => ({
  async play({ repeat = false, signal } = {}) {
    player.loop = repeat;
    try {
      return await new Promise<boolean>((resolve) => {
        player.addListener("playbackStatusUpdate", ({ didJustFinish, error }) => {
          if (error) resolve(false);
          else if (didJustFinish && !repeat) resolve(true);
        });
        signal?.addEventListener("abort", () => resolve(true));
        if (signal?.aborted) resolve(true);
        else player.play();
      });
    } finally {
      player.release();
    }
  },
});

export const sounds: Sounds = {
  async load(file) {
    const source = Object.hasOwn(files, file) ? files[file]?.() : undefined;
    if (source === undefined) throw new Error(`There is no sound ${file}`);
    await setAudioModeAsync({ playsInSilentMode: false, interruptionMode: "mixWithOthers" });
    return soundOf(createAudioPlayer(source));
  },
};
