import { memo, Suspense, useEffect } from "react";
import { Loader } from "../../components";
import {
  AtLocation,
  type Location,
  Routes,
  useHistory,
  useLeaving,
  useLocation,
  useWayBack,
} from "../../router";
import { EXTERNAL_ROOT_PATH } from "../paths";
import { getEntry, getOwnWay } from "./entries";
import { getOpenScreens, type ScheduleRoute } from "./openScreens";
import { Slides } from "./Slides";
import { useAnimatedRouter } from "./useAnimatedRouter";

interface Props {
  /** Whose screens they are. */
  readonly personId: string;
  readonly routes: readonly ScheduleRoute[];
}

/** Shows the screen of the present path, and keeps those below it, which the way back leads to. */
export const AnimatedRouter = ({ personId, routes }: Props) => {
  const history = useHistory();
  // Draws it again at each move.
  useLocation();
  const way = getOwnWay(history, personId);
  const isForeign = way.length === 0;
  useEffect(() => {
    if (isForeign) history.goUp(EXTERNAL_ROOT_PATH);
  }, [history, isForeign]);
  if (isForeign) return null;
  return (
    <Slides
      slides={getOpenScreens(way, routes).map(({ key, location, route }) => ({
        key,
        side: getEntry(location).side,
        content: <Screen location={location} routes={routes} isFrame={route?.isFrame ?? false} />,
      }))}
    />
  );
};

interface ScreenProps {
  readonly location: Location;
  readonly routes: readonly ScheduleRoute[];
  readonly isFrame: boolean;
}

const Screen = memo(({ location, routes, isFrame }: ScreenProps) => (
  <AtLocation location={location}>
    {!isFrame && <WayBack />}
    <Suspense fallback={<Loader delay={300} />}>
      <Routes routes={routes} />
    </Suspense>
  </AtLocation>
));

/** Also out of a screen that a link has opened. It comes before the screen, whose own way back then counts. */
const WayBack = () => {
  useWayBack(useLeaving(useAnimatedRouter().goBackLeft));
  return null;
};
