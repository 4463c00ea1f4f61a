import { type ReactNode, createContext, useContext, useEffectEvent, useLayoutEffect, useRef } from "react";
import { ThemeProvider, useAppTheme } from "../theme";
import type { PortalHost, Raised } from "./host";

export const HostContext = createContext<PortalHost | null>(null);

/** Whether a component is drawn among the screens, or right in the layer above them. */
export const PlaceContext = createContext<"screen" | "above">("screen");

/**
 * Tells all pop-ups around a component that something has been begun in them, also where they have pages or pop-ups of
 * their own. Call the returned function once it is saved or gone.
 */
export const BeginContext = createContext<() => () => void>(() => () => {});

/** Whether what somebody begins here waits for them when they are signed out. */
export const KeptContext = createContext(false);

/**
 * The person for whom a pop-up or an area is kept, with what they have begun there. While they are signed out it is hidden,
 * and its queries rest.
 */
export const OwnerContext = createContext<string | undefined>(undefined);

/** Whether a pop-up or a page was closed and is still moving out. */
export const LeavingContext = createContext(false);

/** Whether a pop-up is out of sight until its person is back. */
export const WaitingContext = createContext(false);

/**
 * Draws its children above the screens, wherever it stands itself, for as long as it is there. They keep their state
 * and the theme of their place; other contexts are those of the nearest provider.
 */
export const Portal = ({ children }: { readonly children: ReactNode }) => {
  const host = useContext(HostContext);
  const theme = useAppTheme();
  const isKept = useContext(KeptContext);
  const ownerId = useContext(OwnerContext);
  const isWaiting = useContext(WaitingContext);
  const raised = useRef<Raised>(null);
  const element = (
    <ThemeProvider value={theme}>
      <KeptContext value={isKept}>
        <OwnerContext value={ownerId}>{children}</OwnerContext>
      </KeptContext>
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
