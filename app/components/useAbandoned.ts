import { useEffect } from "react";
import { getIdleSeconds } from "../core/application/activity";
import { followTime } from "../core/async/followTime";
import { clock } from "../platform/clock";
import { useStable } from "./useStable";

export interface Abandoned {
  /** In milliseconds. Two minutes by default. */
  readonly longestPause?: number;
  readonly leave: () => void;
  /** When the person was last there, by the device's clock. By default that is at the opening. */
  readonly since?: number;
}

/** Leaves what somebody has abandoned, after a while without a touch, so that nobody else goes on with it. */
export const useAbandoned = ({ longestPause = 120_000, leave, since }: Abandoned): void => {
  const end = useStable(leave);
  useEffect(() => {
    const begun = since ?? clock.now();
    let lastLook = begun;
    const look = () => {
      const now = clock.now();
      // Nobody has looked while the device slept. Somebody else may have woken it, and that touch is noted first.
      const pause = Math.max(now - lastLook, Math.min(now - begun, getIdleSeconds() * 1000));
      lastLook = now;
      if (pause >= longestPause) end();
    };
    look();
    return followTime(look, 1000);
  }, [since, longestPause, end]);
};
