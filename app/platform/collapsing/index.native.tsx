import { createContext, useContext } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  Extrapolation,
  type SharedValue,
  interpolate,
  makeMutable,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from "react-native-reanimated";
import type { Collapsing } from "./types";

export type * from "./types";

/** How far the page's header has collapsed, from 0 to 1. */
const PartContext = createContext<SharedValue<number>>(makeMutable(0));

export const CollapsingPage: Collapsing["CollapsingPage"] = ({
  distance,
  header,
  contentContainerStyle,
  style,
  children,
}) => {
  const part = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(
    ({ contentOffset }) => {
      "worklet";
      part.set(Math.min(1, Math.max(0, contentOffset.y / distance)));
    },
    [part, distance],
  );
  return (
    <View style={[styles.fill, style]}>
      <PartContext value={part}>{header}</PartContext>
      <Animated.ScrollView
        contentInsetAdjustmentBehavior="scrollableAxes"
        scrollEventThrottle={16}
        onScroll={onScroll}
        contentContainerStyle={contentContainerStyle}
        style={styles.fill}
      >
        {children}
      </Animated.ScrollView>
    </View>
  );
};

export const CollapsingView: Collapsing["CollapsingView"] = ({
  expanded,
  collapsed,
  fadesBy = 1,
  style,
  ...rest
}) => {
  const part = useContext(PartContext);
  const shape = useAnimatedStyle(() => {
    const between = (from: number, to: number, end = 1) =>
      interpolate(part.get(), [0, end], [from, to], Extrapolation.CLAMP);
    const { height, width, paddingHorizontal, opacity, translateY = 0, scale = 1 } = expanded;
    return {
      ...(height !== undefined && { height: between(height, collapsed.height ?? height) }),
      ...(width !== undefined && { width: between(width, collapsed.width ?? width) }),
      ...(paddingHorizontal !== undefined && {
        paddingHorizontal: between(paddingHorizontal, collapsed.paddingHorizontal ?? paddingHorizontal),
      }),
      ...(opacity !== undefined && { opacity: between(opacity, collapsed.opacity ?? opacity, fadesBy) }),
      transform: [
        { translateY: between(translateY, collapsed.translateY ?? translateY) },
        { scale: between(scale, collapsed.scale ?? scale) },
      ],
    };
  }, [part, expanded, collapsed, fadesBy]);
  return <Animated.View {...rest} style={[style, shape]} />;
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
