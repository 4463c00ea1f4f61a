import { useEffect, useEffectEvent, useState } from "react";
import { clock } from "../platform/clock";
import { useTranslationListener } from "./useTranslationListener";

/**
 * The present result of a function that depends on the time. Draws the component again only when the result or the
 * language has changed.
 */
export const useCurrent = <Value extends string | boolean>(read: () => Value, interval: number): Value => {
  useTranslationListener();
  const [, setLatest] = useState(read);
  const update = useEffectEvent(() => setLatest(read()));
  useEffect(() => {
    const timer = clock.setInterval(() => update(), interval);
    return () => clock.clearInterval(timer);
  }, [interval]);
  return read();
};
