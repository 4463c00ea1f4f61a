import { createContext, useContext } from "react";

interface AppShell {
  readonly fullscreen: boolean;
  readonly setFullscreen: (fullscreen: boolean) => void;
}

export const FullScreenContext = createContext<AppShell>({ fullscreen: false, setFullscreen: () => {} });

/** Lets a screen take the room of the side menu. */
export const useAppShell = (): AppShell => useContext(FullScreenContext);
