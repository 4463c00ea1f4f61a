import { useEffectEvent, useLayoutEffect, useRef } from "react";
import { ActivityIndicator, StyleSheet, View, type ViewInstance } from "react-native";
import type { PullToRefresh as PullToRefreshType } from "./types";

export type * from "./types";

/** How many points the list has to be pulled down to refresh it. */
const HEIGHT = 56;

/** Lets the list follow a finger that pulls it down, half as far as the finger. Gives the function that ends it. */
const followPulls = (mark: HTMLElement, onRefresh: () => void): (() => void) => {
  // A scroll view draws its control as the first thing that it scrolls.
  const scroller = mark.parentElement!;
  let start: number | null = null;
  const begin = ({ touches }: TouchEvent): void => {
    const canPull = touches.length === 1 && scroller.scrollTop <= 0 && mark.offsetHeight === 0;
    start = canPull ? touches[0]!.clientY : null;
  };
  const pull = (event: TouchEvent): void => {
    if (start === null) return;
    const way = event.touches[0]!.clientY - start;
    if (way <= 0 && mark.offsetHeight === 0) return;
    // Otherwise the browser would reload the whole page.
    if (event.cancelable) event.preventDefault();
    mark.style.height = `${Math.min(Math.max(way / 2, 0), 1.5 * HEIGHT)}px`;
  };
  const release = (event: TouchEvent): void => {
    if (start === null) return;
    start = null;
    const isFar = mark.offsetHeight >= HEIGHT;
    mark.style.height = "0px";
    if (isFar && event.type === "touchend") onRefresh();
  };
  scroller.addEventListener("touchstart", begin, { passive: true });
  scroller.addEventListener("touchmove", pull, { passive: false });
  scroller.addEventListener("touchend", release);
  scroller.addEventListener("touchcancel", release);
  return () => {
    scroller.removeEventListener("touchstart", begin);
    scroller.removeEventListener("touchmove", pull);
    scroller.removeEventListener("touchend", release);
    scroller.removeEventListener("touchcancel", release);
  };
};

export const PullToRefresh: PullToRefreshType = ({ refreshing, onRefresh, color, style, ...rest }) => {
  const mark = useRef<ViewInstance>(null);
  const refresh = useEffectEvent(onRefresh);
  // A layout effect runs before the list can be seen, and touched.
  useLayoutEffect(() => followPulls(mark.current as unknown as HTMLElement, () => refresh()), []);
  return (
    <View {...rest} ref={mark} style={[styles.mark, { height: refreshing ? HEIGHT : 0 }, style]}>
      <ActivityIndicator
        // A wheel that turns unseen has the browser draw the page sixty times a second.
        animating={refreshing}
        hidesWhenStopped={false}
        aria-hidden
        color={color}
        style={styles.spinner}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  mark: { flexShrink: 0, overflow: "hidden", justifyContent: "flex-end" },
  spinner: { height: HEIGHT },
});
