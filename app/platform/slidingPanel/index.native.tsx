import { useEffect, useEffectEvent, useState } from "react";
import { type LayoutChangeEvent, StyleSheet, View, useWindowDimensions } from "react-native";
import { GestureDetector, GestureHandlerRootView, usePanGesture } from "react-native-gesture-handler";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { checkIsVertical, getOutwards } from "./side";
import type { Release, SlidingPanel as SlidingPanelType } from "./types";

export type * from "./types";

const EASING = Easing.bezier(0.32, 0.72, 0, 1);

export const SlidingPanel: SlidingPanelType = ({
  side,
  isShown,
  onThere,
  onGone,
  openDuration,
  closeDuration,
  minDuration,
  dragAfter,
  leavesAfter,
  shade,
  handle,
  style,
  children,
}) => {
  const isVertical = checkIsVertical(side);
  const outwards = getOutwards(side);
  const window = useWindowDimensions();
  /** Nothing is seen of the panel until it is measured. */
  const [size, setSize] = useState(0);
  const offset = useSharedValue(isVertical ? window.height : window.width);

  const move = (isComing: boolean, from: number): void => {
    const target = isComing ? 0 : size;
    const way = ((isComing ? openDuration : closeDuration) * Math.abs(target - from)) / size;
    const duration = way === 0 ? 0 : Math.max(way, minDuration);
    const moving = withTiming(target, { duration, easing: EASING }, (hasArrived) => {
      "worklet";
      const onEnd = isComing ? onThere : onGone;
      if (hasArrived && onEnd) scheduleOnRN(onEnd);
    });
    offset.set(moving);
  };
  const release = (at: Release): void => move(!leavesAfter(at), at.offset);

  const isMeasured = size > 0;
  const follow = useEffectEvent(() => move(isShown, Math.min(offset.get(), size)));
  useEffect(() => {
    if (isMeasured) follow();
  }, [isMeasured, isShown]);

  const active = (dragAfter ?? 0) * outwards;
  const pan = usePanGesture({
    enabled: dragAfter !== undefined,
    activeOffsetX: isVertical ? undefined : active,
    activeOffsetY: isVertical ? active : undefined,
    onUpdate: ({ translationX, translationY }) => {
      "worklet";
      offset.set(Math.max((isVertical ? translationY : translationX) * outwards, 0));
    },
    onDeactivate: ({ absoluteX, velocityX, velocityY }) => {
      "worklet";
      const velocity = (isVertical ? velocityY : velocityX) * outwards;
      scheduleOnRN(release, { x: absoluteX, offset: offset.get(), size, velocity });
    },
  });

  const panelStyle = useAnimatedStyle(() => {
    const translate = offset.get() * outwards;
    return { transform: [isVertical ? { translateY: translate } : { translateX: translate }] };
  }, [offset, outwards, isVertical]);
  const shadeStyle = useAnimatedStyle(
    () => ({ opacity: size === 0 ? 0 : Math.max(1 - offset.get() / size, 0) }),
    [offset, size],
  );

  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSize(isVertical ? layout.height : layout.width);
  return (
    <GestureHandlerRootView pointerEvents="box-none" style={StyleSheet.absoluteFill}>
      <Animated.View pointerEvents="box-none" style={[StyleSheet.absoluteFill, shadeStyle]}>
        {shade}
      </Animated.View>
      {handle ? (
        <Animated.View onLayout={measure} style={[style, panelStyle]}>
          <GestureDetector gesture={pan}>
            <View>{handle}</View>
          </GestureDetector>
          {children}
        </Animated.View>
      ) : (
        <GestureDetector gesture={pan}>
          <Animated.View onLayout={measure} style={[style, panelStyle]}>
            {children}
          </Animated.View>
        </GestureDetector>
      )}
    </GestureHandlerRootView>
  );
};
