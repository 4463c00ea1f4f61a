import { type ReactNode, useContext, useEffect, useLayoutEffect, useRef, useState } from "react";
import { ReactReduxContext, useStore } from "react-redux";
import type { DynamicStore, StoreModule } from "../core/store/dynamicStore";

interface Props {
  /** Has to be the same list at each drawing: another one would take the modules out of the store. */
  readonly modules: readonly StoreModule[];
  readonly children?: ReactNode;
}

/** Keeps store modules loaded while it is mounted. Its children mount when the tasks already listen. */
export const StoreModules = ({ modules, children }: Props) => {
  const { addModules } = useStore() as DynamicStore;
  const [isLoaded, setIsLoaded] = useState(false);
  const remove = useRef<() => void>(null);
  useLayoutEffect(() => {
    remove.current ??= addModules(modules);
    // oxlint-disable-next-line react/set-state-in-effect -- children may dispatch as soon as they mount
    setIsLoaded(true);
  }, [addModules, modules]);
  // Unlike the effect above it does not end while the screen is only hidden, until the code of the next one has come.
  useEffect(
    () => () => {
      remove.current?.();
      remove.current = null;
    },
    [addModules, modules],
  );
  return isLoaded ? children : null;
};

/**
 * Keeps the store modules that are there when it is drawn, for what still needs them when their screen has gone or is out of
 * sight.
 */
export const HeldModules = () => {
  const { holdModules }: Partial<DynamicStore> = useContext(ReactReduxContext)?.store ?? {};
  const release = useRef<() => void>(null);
  // Holds them before a screen that is hidden now lets them go, and until one that comes back has them again.
  useLayoutEffect(() => {
    release.current ??= holdModules?.() ?? null;
  }, [holdModules]);
  useEffect(
    () => () => {
      release.current?.();
      release.current = null;
    },
    [holdModules],
  );
  return null;
};
