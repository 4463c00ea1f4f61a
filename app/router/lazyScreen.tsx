import { type ComponentType, type FunctionComponent, lazy, useState } from "react";
import { attempt } from "../core/async/attempt";

export type LazyScreen<Props extends object> = FunctionComponent<Props> & {
  /**
   * Loads the code before the screen is drawn, and says whether it is there. If not, it is loaded when the screen is
   * drawn.
   */
  readonly preload: () => Promise<boolean>;
};

type Loaded<Props> = Promise<{ readonly default: ComponentType<Props> }>;

const failed = new Set<() => void>();

/** Has screens whose code couldn't be loaded try again when they are drawn. React would never do so. */
export const forgetFailedScreens = (): void => {
  for (const forget of failed) forget();
  failed.clear();
};

/**
 * A screen whose code is loaded when it is first drawn, or earlier with `preload`. React delays whatever it had to wait
 * for by 300 ms, so the first screens have to be loaded before.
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
  const preload = () =>
    attempt("SCREEN_NOT_PRELOADED", async () => {
      if (!loaded) await loadOnce();
    });
  return Object.assign(Screen, { preload });
};
