import {
  type ReactNode,
  createContext,
  useContext,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
} from "react";
import { ThemeProvider, useAppTheme } from "../theme";
import type { Entry, PortalHost, Raised } from "./host";

export const HostContext = createContext<PortalHost | null>(null);

/** Whether a pop-up or a page was closed and is still moving out. */
export const LeavingContext = createContext(false);

/** What a component knows of the pop-up, area or page around it. */
type Place = Pick<Entry, "owner" | "isWaiting" | "begin" | "setForAll" | "isAbove">;

export const PlaceContext = createContext<Place>({
  owner: undefined,
  isWaiting: false,
  begin: () => () => {},
  setForAll: () => {},
  isAbove: false,
});

interface OwnedByProps extends Pick<Place, "owner"> {
  readonly children: ReactNode;
}

/** Says for whom a part of the screen is kept. While they are signed out its queries rest. */
export const OwnedBy = ({ owner, children }: OwnedByProps) => {
  const around = useContext(PlaceContext);
  const place = useMemo(() => ({ ...around, owner }), [around, owner]);
  return <PlaceContext value={place}>{children}</PlaceContext>;
};

/**
 * Draws its children above the screens, wherever it stands itself, for as long as it is there. They keep their state, their
 * owner and the theme of their place; other contexts are those of the nearest provider.
 */
export const Portal = ({ children }: { readonly children: ReactNode }) => {
  const host = useContext(HostContext);
  const theme = useAppTheme();
  const { owner, isWaiting } = useContext(PlaceContext);
  const raised = useRef<Raised>(null);
  const element = (
    <ThemeProvider value={theme}>
      <OwnedBy owner={owner}>{children}</OwnedBy>
    </ThemeProvider>
  );
  const raise = useEffectEvent(() => host?.raise(element) ?? null);
  useLayoutEffect(() => {
    raised.current = raise();
    return () => raised.current?.remove();
  }, [host]);
  useLayoutEffect(() => raised.current?.draw(element, isWaiting));
  return host ? null : children;
};
