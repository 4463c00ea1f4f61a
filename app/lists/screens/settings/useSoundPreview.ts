import { useEffect, useRef, useState } from "react";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { onError } from "../../../core/logging";
import { t } from "../../../core/translator";
import { sounds } from "../../../platform/sound";

interface Preview {
  /** The file that is playing. */
  readonly playing: string | null;
  /** Plays the file, or stops it if it is playing. */
  readonly toggle: (file: string) => void;
}

/** Plays one sound at a time, and stops it when the component is gone. */
export const useSoundPreview = (): Preview => {
  const [playing, setPlaying] = useState<string | null>(null);
  const ending = useRef<AbortController>(null);
  useEffect(() => () => ending.current?.abort(), []);

  const play = async (file: string) => {
    const own = new AbortController();
    ending.current = own;
    setPlaying(file);
    try {
      const sound = await sounds.load(file);
      if (!(await sound.play({ signal: own.signal }))) throw new Error(`${file} could not be played`);
    } catch (error) {
      onError("SOUND_NOT_PLAYED", error);
      if (!own.signal.aborted) SnackbarManager.show(t("This sound cannot be played."));
    }
    if (!own.signal.aborted) setPlaying(null);
  };
  return {
    playing,
    toggle: (file) => {
      ending.current?.abort();
      if (file === playing) setPlaying(null);
      else void play(file);
    },
  };
};
