/*
 * Splits the room between a main and a side pane, with a handle that people drag or move with the
 * arrow keys. Only the side pane has a size of its own, and the main pane takes the rest. Both
 * ways of moving go through resize, which keeps the size within its limits and stores it by
 * orientation, so that turning the screen back restores the earlier choice.
 */
import { type ReactNode, useState } from "react";
import { type GestureResponderEvent, StyleSheet, View, type ViewStyle } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  layoutMetrics,
  Orientation,
  useDimensions,
  useDynamicStyleSheet,
} from "../../components";
import { t } from "../../core/translator";

interface Props {
  /** Gets the room that the side pane leaves. */
  readonly main: ReactNode;
  /** Shown at the right, or below on a screen that is higher than wide. */
  readonly side: ReactNode;
}

/** The first size of the side pane, and the least size of both panes. */
const LANDSCAPE = { first: 460, least: 400 } as const;
const PORTRAIT = { first: 600, least: 300 } as const;
const KEY_STEP = 40;
/**
 * The side pane is at the right or below, so a handle that goes left or up makes it larger.
 */
const KEYS: Readonly<Record<string, 1 | -1>> = { ArrowLeft: 1, ArrowUp: 1, ArrowRight: -1, ArrowDown: -1 };

/** Two panes with a handle between them. */
export const ResizablePanes = ({ main, side }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { width, height, orientation } = useDimensions();
  const isLandscape = orientation === Orientation.Landscape;
  const { first, least } = isLandscape ? LANDSCAPE : PORTRAIT;
  const room = isLandscape ? width : height;
  const [chosen, setChosen] = useState<Partial<Record<Orientation, number>>>({});
  const [isHeld, setIsHeld] = useState(false);

  // Limited again in each render, as the window may have shrunk since the choice. In landscape a
  // width of 1000 gives min(460, 600) = 460, and a width of 800 gives min(460, 400) = 400.
  const size = Math.min(chosen[orientation] ?? first, room - least);
  const resize = (wanted: number) =>
    setChosen({ ...chosen, [orientation]: Math.min(Math.max(wanted, least), room - least) });
  // The side pane ends at the right or lower edge, so its size is the distance from there to the
  // finger: at a width of 1000 a pageX of 550 gives 450.
  const follow = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) =>
    resize(isLandscape ? width - pageX : height - pageY);
  const release = () => setIsHeld(false);
  return (
    <View style={isLandscape ? styles.across : styles.down}>
      <View style={styles.main}>{main}</View>
      <View
        role="slider"
        aria-label={t("Size of the inputs")}
        aria-valuemin={least}
        aria-valuemax={room - least}
        aria-valuenow={size}
        tabIndex={0}
        onStartShouldSetResponder={() => true}
        onResponderGrant={() => setIsHeld(true)}
        onResponderMove={follow}
        onResponderRelease={release}
        onResponderTerminate={release}
        onKeyDown={(event) => {
          const step = KEYS[event.nativeEvent.key];
          // Other keys keep their default, such as Tab, which moves the focus on.
          if (!step) return;
          event.preventDefault();
          // Starts from the size in sight, since the chosen one may lie beyond the present limit.
          resize(size + step * KEY_STEP);
        }}
        style={[styles.handle, isHeld && styles.held]}
      >
        <View style={styles.reach} />
        <Icon name="drag-vertical" style={!isLandscape && styles.turned} />
      </View>
      <View style={isLandscape ? { width: size } : { height: size }}>{side}</View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    across: { flex: 1, flexDirection: "row" },
    down: { flex: 1 },
    main: { flex: 1 },
    handle: {
      minWidth: layoutMetrics.icon.med,
      minHeight: layoutMetrics.icon.med,
      alignItems: "center",
      justifyContent: "center",
      zIndex: 1,
      backgroundColor: colors.gray100,
      userSelect: "none",
      ...({ touchAction: "none" } as ViewStyle),
      ...FOCUS_RING_INSIDE,
    },
    // Makes the handle larger for a finger than it looks.
    reach: { position: "absolute", inset: (layoutMetrics.icon.med - layoutMetrics.touchTarget) / 2 },
    held: { backgroundColor: colors.blue100 },
    turned: { transform: [{ rotate: "90deg" }] },
  });
