import { useEffect } from "react";
import type { ScreenArea } from "../../components/Area";
import { afterFirstScreen } from "../../core/async/firstScreen";

const untilIdle = () => new Promise<void>((resolve) => void requestIdleCallback(() => resolve()));

/** Brings the code of the offered areas while nobody waits for anything, so that it is there at the first tap on one. */
export const usePreloadedAreas = (areas: readonly ScreenArea[]): void => {
  useEffect(() => {
    let isOffered = true;
    const preload = async () => {
      await afterFirstScreen();
      // One after the other: a tap meanwhile finds the device free, and a slow line too.
      for (const { component } of areas) {
        await untilIdle();
        if (!isOffered) return;
        await component.preload();
      }
    };
    void preload();
    return () => void (isOffered = false);
  }, [areas]);
};
