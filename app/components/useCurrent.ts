import { useEffect, useEffectEvent, useState } from "react";
import { clock } from "../platform/clock";
import { useTranslationListener } from "./useTranslationListener";

/** What a function of the time gives now. Draws again only when that has changed, or the language. */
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
