import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { useStore } from "react-redux";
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
