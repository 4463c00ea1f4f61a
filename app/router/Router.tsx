import {
  type ComponentType,
  type Context,
  type ReactNode,
  createContext,
  memo,
  useContext,
  useEffect,
  useEffectEvent,
  useSyncExternalStore,
} from "react";
import { getTranslationLanguage, onLanguageChange } from "../core/translator";
import type { History, Location } from "./history";
import type { LazyScreen } from "./lazyScreen";
import { type Match, type Params, type PathPattern, findRoute, matchPath } from "./matchPath";
import { UnsavedContext } from "./unsaved";

// Two contexts, since few of those that lead elsewhere have to be drawn again when the path changes.
const HistoryContext = createContext<History | null>(null);
const LocationContext = createContext<Location | null>(null);
const ParamsContext = createContext<Params>({});

const useRouter = <Value,>(context: Context<Value | null>): Value => {
  const value = useContext(context);
  if (!value) throw new Error("This needs a Router above it.");
  return value;
};

export const Router = ({
  history,
  children,
}: {
  readonly history: History;
  readonly children: ReactNode;
}) => {
  const location = useSyncExternalStore(history.listen, () => history.location);
  return (
    <HistoryContext value={history}>
      <LocationContext value={location}>
        <UnsavedContext value={history.unsaved}>{children}</UnsavedContext>
      </LocationContext>
    </HistoryContext>
  );
};

/** Draws its children as they were at a location, while the history is elsewhere. */
export const AtLocation = LocationContext.Provider;

export const useHistory = (): History => useRouter(HistoryContext);
export const useLocation = (): Location => useRouter(LocationContext);

/** For what is drawn where other screens have failed, and must not fail itself: there may be no `Router`. */
export const usePathIfKnown = (): string | undefined => useContext(LocationContext)?.pathname;

/** For after something that takes its time: whoever has gone elsewhere meanwhile is not led away from there. */
export const useIsStillHere = (): (() => boolean) => {
  const history = useHistory();
  const { key } = useLocation();
  return () => history.location.key === key;
};

/**
 * Where the arrow of a screen leads, the system's way back leads too. Undefined where the screen has no arrow. What leads
 * away from the screen comes from `useLeaving`, what goes one step back in it doesn't.
 */
export const useWayBack = (leave: (() => void) | undefined): void => {
  const history = useHistory();
  const goBack = useEffectEvent(() => leave?.());
  const isThere = leave !== undefined;
  useEffect(() => (isThere ? history.takeBack(() => goBack()) : undefined), [history, isThere]);
};

/** The parameters of the innermost route around the component, with those of the routes above it. */
export const useParams = <Names extends string = string>(): Readonly<Partial<Record<Names, string>>> =>
  useContext(ParamsContext) as Readonly<Partial<Record<Names, string>>>;

/** How a pattern matches the present path; null when it doesn't. */
export const useMatch = (pattern: PathPattern): Match | null => matchPath(useLocation().pathname, pattern);

export interface RouteEntry extends PathPattern {
  readonly component: ComponentType<{ readonly route: RouteEntry }> &
    Partial<Pick<LazyScreen<never>, "preload">>;
  /** Drawn by `component` with another `Routes`. Their paths are whole paths too. */
  readonly routes?: readonly RouteEntry[];
}

/** In place of a screen: leads elsewhere, and leaves no step back. */
export const Redirect = ({ to }: { readonly to: string | (() => string) }) => {
  const history = useHistory();
  const { key } = useLocation();
  // React keeps this one while the code of its target is still to come, so each further path has to ask it again.
  useEffect(() => {
    const target = typeof to === "string" ? to : to();
    const { pathname, search, hash } = history.location;
    if (pathname + search + hash !== target) history.replace(target);
  }, [history, to, key]);
  return null;
};

/** Hears of the screens to which one tap may lead now. */
export const PreloadContext = createContext<(routes: readonly RouteEntry[]) => void>(() => {});

interface RoutesProps {
  readonly routes: readonly RouteEntry[];
  /** What to draw where no route matches. */
  readonly fallback?: ReactNode;
}

/** Drawn again in another language, and not when the path changes below it: what follows the path asks for it. */
const Shown = memo(({ route }: { readonly route: RouteEntry }) => {
  useSyncExternalStore(onLanguageChange, getTranslationLanguage);
  return <route.component route={route} />;
});

/** Draws the first route that matches the present path. */
export const Routes = ({ routes, fallback = null }: RoutesProps) => {
  const outer = useContext(ParamsContext);
  const preload = useContext(PreloadContext);
  useEffect(() => preload(routes), [preload, routes]);
  const found = findRoute(routes, useLocation().pathname);
  if (!found) return fallback;
  const { route, match } = found;
  return (
    <ParamsContext value={{ ...outer, ...match.params }}>
      <Shown key={route.path} route={route} />
    </ParamsContext>
  );
};
