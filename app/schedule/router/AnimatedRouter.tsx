import { memo, Suspense, useEffect } from "react";
import { Loader } from "../../components";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { useOwner } from "../../graphql/client";
import { AtLocation, type Location, Routes, useHistory, useLocation } from "../../router";
import { EXTERNAL_ROOT_PATH } from "../paths";
import { getOwnWay } from "./entries";
import { getOpenScreens, type ScheduleRoute } from "./openScreens";
import { Slides } from "./Slides";
import { useReturningFocus } from "./useReturningFocus";

/** Shows the screen of the present path. Screens that the way back leads to wait below it. */
export const AnimatedRouter = ({ routes }: { readonly routes: readonly ScheduleRoute[] }) => {
  const history = useHistory();
  const personId = useOwner();
  // Draws the router again at each move.
  useLocation();
  const way = getOwnWay(history, personId);
  const isForeign = way.length === 0;
  useEffect(() => {
    if (isForeign) history.goUp(EXTERNAL_ROOT_PATH);
  }, [history, isForeign]);
  const screens = getOpenScreens(way, routes);
  useReturningFocus(screens);
  if (isForeign) return null;
  return (
    <Slides
      slides={screens.map(({ key, side, location }, index) => ({
        key,
        side,
        // A screen that can't be drawn leads back to the one below. Those keep what was typed there.
        content: (
          <ErrorBoundary
            componentName="Schedule"
            disableDataDumps
            onReset={index > 0 ? () => history.goBack() : undefined}
          >
            <Screen location={location} routes={routes} />
          </ErrorBoundary>
        ),
      }))}
    />
  );
};

interface ScreenProps {
  readonly location: Location;
  readonly routes: readonly ScheduleRoute[];
}

const Screen = memo(({ location, routes }: ScreenProps) => (
  <AtLocation value={location}>
    <Suspense fallback={<Loader delay={300} />}>
      <Routes routes={routes} />
    </Suspense>
  </AtLocation>
));
