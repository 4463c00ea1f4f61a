import { useEffect, useRef } from "react";
import { logExcessiveRenders } from "../../../listEngine/logEvents";
import { clock } from "../../../platform/clock";

const MOST_RENDERS = 25;
const TIME_SPAN = 1000;

/** Logs a row that is drawn again and again, which slows down the whole list and is easily overlooked. */
export const useRenderWatch = (component: string): void => {
  const watch = useRef({ since: 0, renders: 0 });
  useEffect(() => {
    const { current } = watch;
    const now = clock.now();
    if (now - current.since > TIME_SPAN) Object.assign(current, { since: now, renders: 0 });
    current.renders += 1;
    if (current.renders === MOST_RENDERS) logExcessiveRenders(component, MOST_RENDERS, now - current.since);
  });
};
