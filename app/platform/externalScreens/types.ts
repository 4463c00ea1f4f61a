import type { ComponentType, ReactNode } from "react";

interface ScreenProps {
  /** The name of a screen, as `subscribe` reports it. */
  readonly screen: string;
  readonly children: ReactNode;
}

/** Screens that somebody has attached to the device. */
export interface ExternalScreens {
  /** Reports their names soon after subscribing and on each change. Gives the function that ends it. */
  subscribe(listener: (screens: readonly string[]) => void): () => void;
  /** Draws its children on an attached screen, and nothing on the device's own. */
  readonly View: ComponentType<ScreenProps>;
}
