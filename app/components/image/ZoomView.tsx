import { type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View, type ViewInstance, type ViewStyle } from "react-native";
import { useZoom } from "./useZoom";

interface Props {
  readonly accessibilityLabel: string;
  readonly children: ReactNode;
}

/** Lets people look closer. */
export const ZoomView = ({ accessibilityLabel, children }: Props) => {
  const [frame, setFrame] = useState({ width: 0, height: 0 });
  const view = useRef<ViewInstance>(null);
  // Keys may be pressed before `onLayout` tells the size.
  useLayoutEffect(() => {
    if (view.current) setFrame({ width: view.current.clientWidth, height: view.current.clientHeight });
  }, []);
  const { zoom, handlers } = useZoom(frame);
  return (
    <View
      ref={view}
      {...handlers}
      role="group"
      aria-label={accessibilityLabel}
      tabIndex={0}
      onLayout={({ nativeEvent: { layout } }) => setFrame({ width: layout.width, height: layout.height })}
      style={styles.frame}
    >
      <View
        style={[
          styles.content,
          { transform: [{ translateX: zoom.x }, { translateY: zoom.y }, { scale: zoom.scale }] },
        ]}
      >
        {children}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: "hidden", userSelect: "none", ...({ touchAction: "none" } as ViewStyle) },
  content: { flex: 1, transformOrigin: "0 0", pointerEvents: "none" },
});
