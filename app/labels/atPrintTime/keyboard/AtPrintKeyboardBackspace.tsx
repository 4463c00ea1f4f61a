/*
 * Deletes one character for a completed press and repeats this on a timer while the key is held
 * down. The timer's handle lives in a ref, so release, the next press and unmounting can each stop
 * it.
 */
import { useEffect, useRef } from "react";
import { useStable } from "../../../components/useStable";
import { clock, type TimerHandle } from "../../../platform/clock";
import { AtPrintKeyButton } from "./AtPrintKeyButton";
import type { SetText } from "./SetText";

/** Milliseconds between two characters while the key is held. */
const REPEAT_INTERVAL = 200;

interface Props {
  readonly disabled: boolean;
  readonly setValue: SetText;
  readonly onEmptied?: () => void;
}

/** Deletes a character, and goes on while it is held. */
export const AtPrintKeyboardBackspace = ({ disabled, setValue, onEmptied }: Props) => {
  const timer = useRef<TimerHandle>(undefined);
  const stop = () => clock.clearInterval(timer.current);
  useEffect(() => stop, []);
  const remove = useStable(() => {
    let isEmpty = false;
    setValue((current) => {
      const next = current.slice(0, -1);
      isEmpty = next === "";
      return next;
    });
    // Relies on setValue running the updater before it returns. Going from "ab" to "a" reports
    // nothing; "a" or an already empty text ends as "" and calls onEmptied.
    if (isEmpty) onEmptied?.();
  });
  return (
    <AtPrintKeyButton
      accessibilityLabel="backspace"
      icon="backspace-outline"
      type="action"
      disabled={disabled}
      onPressIn={() => {
        // Without this, a timer still running would lose its handle and could no longer be
        // stopped.
        stop();
        timer.current = clock.setInterval(remove, REPEAT_INTERVAL);
      }}
      onPressOut={stop}
      onPress={remove}
    />
  );
};
