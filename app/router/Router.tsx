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

// Two contexts, so that components which only navigate aren't drawn again when the path changes.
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

/** Draws its children as if the application was at this location. */
export const AtLocation = LocationContext.Provider;

/** Has its children navigate with this history. */
export const WithHistory = HistoryContext.Provider;

export const useHistory = (): History => useRouter(HistoryContext);
export const useLocation = (): Location => useRouter(LocationContext);

/** The path, or undefined outside of a `Router`: error messages are drawn there, too, and must not fail. */
export const usePathIfKnown = (): string | undefined => useContext(LocationContext)?.pathname;

/**
 * Gives a function that tells whether people are still on this screen. Ask it after something slow, before leading them
 * elsewhere.
 */
export const useIsStillHere = (): (() => boolean) => {
  const history = useHistory();
  const { key } = useLocation();
  return () => history.location.key === key;
};

/**
 * Has the system's Back do the same as the arrow of a screen. Undefined for a screen without an arrow. If `leave`
 * leaves the screen, it has to come from `useLeaving`; if it only goes a step back within the screen, it doesn't.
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
  /** Shown by `component` with `Routes` of its own. These are complete paths, too. */
  readonly routes?: readonly RouteEntry[];
}

/** Leads elsewhere when it is drawn, without adding a step to the way back. */
export const Redirect = ({ to }: { readonly to: string | (() => string) }) => {
  const history = useHistory();
  const { key } = useLocation();
  // Runs for each path: React keeps this component while the code of its target is loaded, and the path may change
  // meanwhile.
  useEffect(() => {
    const target = typeof to === "string" ? to : to();
    const { pathname, search, hash } = history.location;
    if (pathname + search + hash !== target) history.replace(target);
  }, [history, to, key]);
  return null;
};

/** Gets the routes to which one tap may lead from here, to load their code. */
export const PreloadContext = createContext<(routes: readonly RouteEntry[]) => void>(() => {});

interface RoutesProps {
  readonly routes: readonly RouteEntry[];
  /** Drawn when no route matches. */
  readonly fallback?: ReactNode;
}

/** Memoised, so that a change of the path below this route doesn't draw it again. A change of the language does. */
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
