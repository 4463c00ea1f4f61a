import { createContext, useContext, useState } from "react";
import { View } from "react-native";
import { GestureDetector, GestureHandlerRootView, usePanGesture } from "react-native-gesture-handler";
import Animated, {
  type SharedValue,
  makeMutable,
  useAnimatedStyle,
  useSharedValue,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import type { Columns } from "./types";

export type * from "./types";

type WidthOf = (column: string) => SharedValue<number>;

const WidthContext = createContext<WidthOf>(() => makeMutable(0));

export const ColumnsFrame: Columns["ColumnsFrame"] = ({ widths, style, children }) => {
  const [known] = useState(() => new Map<string, SharedValue<number>>());
  const widthOf: WidthOf = (column) => {
    const width = known.get(column) ?? makeMutable(widths[column] ?? 0);
    known.set(column, width);
    return width;
  };
  return (
    <GestureHandlerRootView style={style}>
      <WidthContext value={widthOf}>{children}</WidthContext>
    </GestureHandlerRootView>
  );
};

export const ColumnCell: Columns["ColumnCell"] = ({ column, style, ...rest }) => {
  const width = useContext(WidthContext)(column);
  const widthStyle = useAnimatedStyle(() => ({ width: width.get() }), [width]);
  return <Animated.View {...rest} style={[style, widthStyle]} />;
};

export const ColumnHandle: Columns["ColumnHandle"] = ({
  column,
  minWidth,
  maxWidth,
  accessibilityLabel,
  onDragChange,
  ...rest
}) => {
  const width = useContext(WidthContext)(column);
  const startWidth = useSharedValue(0);
  const pan = usePanGesture({
    onBegin: () => {
      "worklet";
      startWidth.set(width.get());
      scheduleOnRN(onDragChange, true);
    },
    onUpdate: ({ translationX }) => {
      "worklet";
      width.set(Math.max(minWidth, Math.min(maxWidth, startWidth.get() + translationX)));
    },
    onFinalize: () => {
      "worklet";
      scheduleOnRN(onDragChange, false);
    },
  });
  return (
    <GestureDetector gesture={pan}>
      <View {...rest} accessible aria-label={accessibilityLabel} />
    </GestureDetector>
  );
};
