import { type ComponentType, type FunctionComponent, lazy, useState } from "react";
import { onError } from "../core/logging";

export type LazyScreen<Props extends object> = FunctionComponent<Props> & {
  /** Brings its code before it is drawn. If that fails, it comes when it is drawn. */
  readonly preload: () => Promise<void>;
};

type Loaded<Props> = Promise<{ readonly default: ComponentType<Props> }>;

const failed = new Set<() => void>();

/** React remembers for good that a screen's code did not come. After this it is asked for again when the screen is drawn. */
export const forgetFailedScreens = (): void => {
  for (const forget of failed) forget();
  failed.clear();
};

/**
 * A screen whose code comes when it is first drawn, or earlier with `preload`. React holds back for 300 ms whatever it
 * had to wait for, so the way to the first screen must not wait.
 */
export const lazyScreen = <Props extends object>(load: () => Loaded<Props>): LazyScreen<Props> => {
  let loaded: ComponentType<Props> | undefined;
  const loadOnce = async () => {
    const module = await load();
    loaded = module.default;
    return module;
  };
  const loadToDraw = async () => {
    try {
      return await loadOnce();
    } catch (error) {
      failed.add(() => (Waiting = lazy(loadToDraw)));
      throw error;
    }
  };
  let Waiting: ComponentType<Props> = lazy(loadToDraw);
  const Screen = (props: Props) => {
    const [Shown] = useState(() => loaded ?? Waiting);
    return <Shown {...props} />;
  };
  const preload = async (): Promise<void> => {
    try {
      if (!loaded) await loadOnce();
    } catch (error) {
      onError("SCREEN_NOT_PRELOADED", error);
    }
  };
  return Object.assign(Screen, { preload });
};
