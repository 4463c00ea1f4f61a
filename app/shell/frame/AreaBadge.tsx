import { useEffect, useState } from "react";
import type { BadgeProps, ScreenArea } from "../../components/Area";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { pause } from "../../core/async/pause";

/** Milliseconds until the code of a badge is asked for again. Each time it is twice as long. */
const FIRST_PAUSE = 10_000;

/**
 * The number on an area's row in the menu. It is counted after the first screen, and the row doesn't wait for it, nor for
 * its code.
 */
export const AreaBadge = ({ badge: Badge, ...props }: Pick<ScreenArea, "badge"> & BadgeProps) => {
  const [isLoaded, setIsLoaded] = useState(false);
  useEffect(() => {
    let isOver = false;
    const load = async () => {
      await afterFirstScreen();
      let wait = FIRST_PAUSE;
      while (Badge && !isOver && !(await Badge.preload())) {
        await pause(wait);
        wait *= 2;
      }
      if (!isOver) setIsLoaded(true);
    };
    void load();
    return () => void (isOver = true);
  }, [Badge]);
  return Badge && isLoaded && <Badge {...props} />;
};
