import {
  type ReactNode,
  Suspense,
  cloneElement,
  isValidElement,
  memo,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from "react";
import { StyleSheet, View } from "react-native";
import { UnsavedContext } from "../../router";
import { HeldModules } from "../StoreModules";
import { useTranslationListener } from "../useTranslationListener";
import { Fragile } from "./Fragile";
import { type PortalHost, createPortalHost } from "./host";
import { HostContext, LeavingContext, PlaceContext } from "./Portal";

const rootHost = createPortalHost();
let screenHost = rootHost;

/** Props that put what is behind a pop-up out of reach for keyboard, touch and screen readers. */
const BEHIND = { inert: true, "aria-hidden": true };

interface ProviderProps {
  /** This provider is the one right around the application's screens. */
  readonly isForScreens?: boolean;
  readonly children: ReactNode;
}

/**
 * Draws its children and above them the pop-ups shown through it. A provider inside another keeps its pop-ups below
 * those of the outer one.
 */
const Provider = ({ isForScreens = false, children }: ProviderProps) => {
  const parent = useContext(HostContext);
  const { begin } = useContext(PlaceContext);
  const [host] = useState(() => (parent ? createPortalHost(begin) : rootHost));
  const entries = useSyncExternalStore(host.subscribe, host.getEntries);
  useEffect(() => host.clear, [host]);
  useEffect(() => {
    if (!isForScreens) return undefined;
    screenHost = host;
    return () => void (screenHost = rootHost);
  }, [isForScreens, host]);
  const highest = entries.findLast(({ isWaiting }) => !isWaiting);
  return (
    <HostContext value={host}>
      <View style={styles.fill} {...(highest && BEHIND)}>
        {children}
      </View>
      {entries.map((entry) => {
        const { id, element, restoreFocus, unsaved, isWaiting, isLeaving = false, cancel } = entry;
        return (
          <View
            key={id}
            style={[styles.raised, isWaiting && styles.waiting]}
            {...(entry !== highest && BEHIND)}
          >
            <PlaceContext value={entry}>
              <LeavingContext value={isLeaving}>
                <UnsavedContext value={unsaved}>
                  <Suspense>
                    {cancel ? (
                      <Fragile cancel={cancel} unsaved={unsaved}>
                        <Shown element={element} />
                      </Fragile>
                    ) : (
                      <Shown element={element} />
                    )}
                  </Suspense>
                </UnsavedContext>
              </LeavingContext>
            </PlaceContext>
            <FocusReturn restoreFocus={restoreFocus} />
            <HeldModules />
          </View>
        );
      })}
    </HostContext>
  );
};

/** Drawn again in another language: whoever signs in at a pop-up brings theirs. */
const Shown = memo(({ element }: { readonly element: ReactNode }) => {
  useTranslationListener();
  return isValidElement(element) ? cloneElement(element) : element;
});

/**
 * For a pop-up that concerns whoever is at the device, such as news of a printer. It stays when the person who opened it is
 * signed out: see `atSignOut`.
 */
export const useIsForAll = (isForAll = true): void => {
  const { setForAll } = useContext(PlaceContext);
  useLayoutEffect(() => {
    if (!isForAll) return undefined;
    setForAll(true);
    return () => setForAll(false);
  }, [setForAll, isForAll]);
};

const FocusReturn = ({ restoreFocus }: { readonly restoreFocus: () => void }) => {
  useEffect(() => restoreFocus, [restoreFocus]);
  return null;
};

/** Shows pop-ups from code that is no component. They are above every screen. */
export const PromisePortal = {
  Provider,
  showPortalAsync: rootHost.showPortalAsync,
  showPortal: rootHost.showPortal,
};

/** Shows pop-ups from code that is no component, among the screens' own pop-ups: they know who is signed in. */
export const getScreenPortal = (): Pick<PortalHost, "showPortalAsync" | "showPortal"> => screenHost;

/** Shows pop-ups in the nearest provider. */
export const usePromisePortal = (): Omit<PortalHost, "raise" | "clear"> =>
  useContext(HostContext) ?? rootHost;

/** For a pop-up: whether a screen that it leads to will be seen once it has gone itself. */
export const useIsOnlyPopup = (): (() => boolean) => {
  const host = useContext(HostContext) ?? rootHost;
  return () => host.getEntries().filter(({ isWaiting }) => !isWaiting).length <= 1;
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  raised: { position: "absolute", inset: 0, pointerEvents: "box-none" },
  waiting: { display: "none" },
});
