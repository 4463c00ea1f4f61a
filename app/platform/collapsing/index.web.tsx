import { useLayoutEffect, useRef } from "react";
import {
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import type { Collapsing, Shape } from "./types";

export type * from "./types";

/** How far the header has collapsed, from 0 to 1. The browser works out everything else from it. */
const PROPERTY = "--collapsed";

export const CollapsingPage: Collapsing["CollapsingPage"] = ({
  distance,
  header,
  contentContainerStyle,
  style,
  children,
}) => {
  const frame = useRef<ViewInstance>(null);
  const page = useRef<ScrollViewInstance>(null);
  // React Native's own event tells the end of a movement a tenth of a second late.
  useLayoutEffect(() => {
    const { style: shape } = frame.current as unknown as HTMLElement;
    const element = page.current?.getScrollableNode() as unknown as HTMLElement;
    const follow = () =>
      shape.setProperty(PROPERTY, String(Math.min(1, Math.max(0, element.scrollTop / distance))));
    element.addEventListener("scroll", follow, { passive: true });
    return () => element.removeEventListener("scroll", follow);
  }, [distance]);
  return (
    <View ref={frame} style={[styles.fill, style]}>
      {header}
      <ScrollView
        ref={page}
        contentContainerStyle={contentContainerStyle}
        // What the Tab key scrolls into sight must not end up below the header.
        style={[
          styles.fill,
          { scrollPaddingTop: StyleSheet.flatten(contentContainerStyle)?.paddingTop } as ViewStyle,
        ]}
      >
        {children}
      </ScrollView>
    </View>
  );
};

const UNITS: Readonly<Record<keyof Shape, string>> = {
  height: "px",
  width: "px",
  paddingHorizontal: "px",
  opacity: "",
  translateY: "px",
  scale: "",
};

export const CollapsingView: Collapsing["CollapsingView"] = ({
  expanded,
  collapsed,
  fadesBy = 1,
  style,
  ...rest
}) => {
  const between = (key: keyof Shape): string | undefined => {
    const from = expanded[key];
    if (from === undefined) return undefined;
    const by = (collapsed[key] ?? from) - from;
    const part = `var(${PROPERTY}, 0)`;
    const way = key === "opacity" ? `min(1, ${part} / ${fadesBy})` : part;
    return `calc(${from}${UNITS[key]} + ${by}${UNITS[key]} * ${way})`;
  };
  const { translateY, scale, ...sizes } = expanded;
  const moves = [
    translateY !== undefined && `translateY(${between("translateY")})`,
    scale !== undefined && `scale(${between("scale")})`,
  ].filter(Boolean);
  const shape = {
    ...Object.fromEntries(Object.keys(sizes).map((key) => [key, between(key as keyof Shape)])),
    ...(moves.length > 0 && { transform: moves.join(" ") }),
  } as ViewStyle;
  return <View {...rest} style={[style, shape]} />;
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
