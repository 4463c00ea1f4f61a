import type { ComponentType, ReactNode } from "react";

interface ScreenProps {
  /** One of those that `subscribe` reports. */
  readonly screen: string;
  readonly children: ReactNode;
}

/** Screens that somebody has attached to the device. */
export interface ExternalScreens {
  /** Reports their names soon after subscribing and on each change. Gives the function that ends it. */
  subscribe(listener: (screens: readonly string[]) => void): () => void;
  /** Draws its children onto one of them, and nothing onto the device's own. */
  readonly View: ComponentType<ScreenProps>;
}
