import { type ReactNode, useLayoutEffect, useState } from "react";
import { useStore } from "react-redux";
import type { DynamicStore, StoreModule } from "../core/store/dynamicStore";

interface Props {
  /** The same list each time. */
  readonly modules: readonly StoreModule[];
  readonly children?: ReactNode;
}

/** Keeps store modules loaded while it is mounted. Its children mount when the tasks already listen. */
export const StoreModules = ({ modules, children }: Props) => {
  const { addModules } = useStore() as DynamicStore;
  const [isLoaded, setIsLoaded] = useState(false);
  useLayoutEffect(() => {
    const remove = addModules(modules);
    // oxlint-disable-next-line react/set-state-in-effect -- children may dispatch as soon as they mount
    setIsLoaded(true);
    return remove;
  }, [addModules, modules]);
  return isLoaded ? children : null;
};
