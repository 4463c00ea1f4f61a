import { Suspense, useEffect, useState } from "react";
import type { BadgeProps, ScreenArea } from "../../components/Area";
import { afterFirstScreen } from "../../core/async/firstScreen";

/** What an area counts on its row of the menu. It leaves the device to the first screen, and the row never waits for it. */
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
