import { type ComponentType, type FunctionComponent, lazy, useState } from "react";
import { onError } from "../core/logging";

export type LazyScreen<Props extends object> = FunctionComponent<Props> & {
  /** Brings its code before it is drawn. */
  readonly preload: () => void;
};

/**
 * A screen whose code comes when it is first drawn, or earlier with `preload`. React holds back for 300 ms whatever it
 * had to wait for, so the way to the first screen must not wait.
 */
export const lazyScreen = <Props extends object>(
  load: () => Promise<{ readonly default: ComponentType<Props> }>,
): LazyScreen<Props> => {
  let loaded: ComponentType<Props> | undefined;
  const loadOnce = async () => {
    const module = await load();
    loaded = module.default;
    return module;
  };
  const Waiting: ComponentType<Props> = lazy(loadOnce);
  const Screen = (props: Props) => {
    const [Shown] = useState(() => loaded ?? Waiting);
    return <Shown {...props} />;
  };
  const preload = (): void => {
    loadOnce().catch((error: unknown) => onError("SCREEN_NOT_PRELOADED", error));
  };
  return Object.assign(Screen, { preload });
};
