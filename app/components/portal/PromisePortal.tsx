import {
  type ReactNode,
  Suspense,
  createContext,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from "react";
import { StyleSheet, View } from "react-native";
import { type Popup, type PortalHost, type PortalPlace, createPortalHost } from "./host";

const rootHost = createPortalHost();
const HostContext = createContext<PortalHost | null>(null);

/** Out of reach for keyboard, touch and screen readers, while something stands above it. */
const BEHIND = { inert: true, "aria-hidden": true };

/**
 * Draws its children and above them the pop-ups shown through it. A provider inside another keeps its pop-ups below
 * those of the outer one.
 */
const Provider = ({ children }: { readonly children: ReactNode }) => {
  const parent = useContext(HostContext);
  const [host] = useState(() => (parent ? createPortalHost() : rootHost));
  const popups = useSyncExternalStore(host.subscribe, host.getPopups);
  useEffect(() => host.clear, [host]);
  return (
    <HostContext value={host}>
      <View style={styles.fill} {...(popups.length > 0 && BEHIND)}>
        {children}
      </View>
      {popups.map((popup, index) => (
        <View key={popup.id} style={styles.popup} {...(index < popups.length - 1 && BEHIND)}>
          <ShownPopup popup={popup} />
        </View>
      ))}
    </HostContext>
  );
};

const ShownPopup = ({ popup: { Component, props, restoreFocus } }: { readonly popup: Popup }) => {
  useEffect(() => restoreFocus, [restoreFocus]);
  return (
    <Suspense>
      <Component {...props} />
    </Suspense>
  );
};

const Placed = ({ children }: { readonly children?: ReactNode }) => children;

/**
 * Draws its children above the screens, wherever it stands itself, for as long as it is there. They keep their state,
 * and see the contexts of the nearest provider.
 */
export const Portal = ({ children }: { readonly children: ReactNode }) => {
  const host = useContext(HostContext) ?? rootHost;
  const place = useRef<PortalPlace>(null);
  useLayoutEffect(() => {
    place.current = host.openPlace();
    return () => place.current?.remove();
  }, [host]);
  useLayoutEffect(() => place.current?.draw(Placed, { children }));
  return null;
};

/** For code that is no component. Its pop-ups stand above every screen. */
export const PromisePortal = {
  Provider,
  showPortalAsync: rootHost.showPortalAsync,
  showPortal: rootHost.showPortal,
};

/** Shows pop-ups in the nearest provider. */
export const usePromisePortal = (): Pick<PortalHost, "showPortalAsync" | "showPortal" | "clear"> =>
  useContext(HostContext) ?? rootHost;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  popup: { position: "absolute", inset: 0, pointerEvents: "box-none" },
});
