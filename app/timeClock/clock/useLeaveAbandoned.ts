import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { useStable } from "../../components/useStable";
import { getIdleSeconds } from "../../core/application/activity";
import { clock } from "../../platform/clock";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { isAdminPunch } from "../rules/whoPunches";

interface Options {
  /** In milliseconds. Two minutes by default. */
  readonly longestPause?: number;
  readonly leave: () => void;
  /** When the person was last there, by the device's clock. By default that is at the opening. */
  readonly since?: number;
}

/**
 * Leaves what somebody has abandoned, so that nobody else goes on with it: after a while without a touch, and when an
 * admin who opened it for somebody else is signed out.
 */
export const useLeaveAbandoned = (
  person: Parameters<typeof isAdminPunch>[1],
  { longestPause = 120_000, leave, since }: Options,
): void => {
  const isForSomebodyElse = isAdminPunch(useSelector(selectAuthedPerson), person);
  const [wasForSomebodyElse] = useState(isForSomebodyElse);
  const hasAdminLeft = wasForSomebodyElse && !isForSomebodyElse;
  const end = useStable(leave);
  useEffect(() => {
    if (hasAdminLeft) end();
  }, [hasAdminLeft, end]);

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
    const timer = clock.setInterval(look, 1000);
    return () => clock.clearInterval(timer);
  }, [since, longestPause, end]);
};
