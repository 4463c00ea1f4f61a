import { Suspense, useEffect, useState } from "react";
import type { BadgeProps, ScreenArea } from "../../components/Area";
import { afterFirstScreen } from "../../core/async/firstScreen";

/** The number on an area's row in the menu. It is counted after the first screen, and the row doesn't wait for it. */
export const AreaBadge = ({ badge: Badge, ...props }: Pick<ScreenArea, "badge"> & BadgeProps) => {
  const [isItsTurn, setIsItsTurn] = useState(false);
  useEffect(() => void afterFirstScreen().then(() => setIsItsTurn(true)), []);
  return (
    Badge &&
    isItsTurn && (
      <Suspense>
        <Badge {...props} />
      </Suspense>
    )
  );
};
