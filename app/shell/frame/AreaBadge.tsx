import { Suspense } from "react";
import type { BadgeProps, ScreenArea } from "../../components/Area";

/** What an area counts on its row of the menu. The row never waits for it. */
export const AreaBadge = ({ badge: Badge, ...props }: Pick<ScreenArea, "badge"> & BadgeProps) =>
  Badge && (
    <Suspense>
      <Badge {...props} />
    </Suspense>
  );
