export interface PathPattern {
  /** Such as "/lists/:id?": a colon marks a parameter, a question mark one that may be missing. */
  readonly path: string;
  readonly exact?: boolean;
}

export type Params = Readonly<Record<string, string | undefined>>;

export interface Match {
  /** The part of the path name that the pattern covers. */
  readonly url: string;
  readonly isExact: boolean;
  readonly params: Params;
}

const segmentsOf = (path: string): readonly string[] => path.split("/").filter((segment) => segment !== "");

const decode = (segment: string): string => {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
};

/** Matches complete segments from the beginning of a path, or the whole path if `exact`. */
export const matchPath = (pathname: string, { path, exact = false }: PathPattern): Match | null => {
  const segments = segmentsOf(pathname);
  const params: Record<string, string | undefined> = {};
  let taken = 0;
  for (const part of segmentsOf(path)) {
    const segment = segments[taken];
    const parameter = /^:(\w+)(\?)?$/.exec(part);
    if (parameter?.[1] !== undefined) {
      if (segment === undefined && parameter[2] === undefined) return null;
      params[parameter[1]] = segment === undefined ? undefined : decode(segment);
    } else if (segment !== part) {
      return null;
    }
    if (segment !== undefined) taken += 1;
  }
  const isExact = taken === segments.length;
  if (exact && !isExact) return null;
  return { url: `/${segments.slice(0, taken).join("/")}`, isExact, params };
};

interface MatchedRoute<Route> {
  readonly route: Route;
  readonly match: Match;
}

/** The first route that matches. */
export const findRoute = <Route extends PathPattern>(
  routes: readonly Route[],
  pathname: string,
): MatchedRoute<Route> | null => {
  for (const route of routes) {
    const match = matchPath(pathname, route);
    if (match) return { route, match };
  }
  return null;
};
