/*
 * Turns touches, keys and screen reader actions into positions between the film's start and end,
 * and draws the position it is given. It doesn't move the knob itself: it calls `onSeekGrant`,
 * `onSeek` and `onSeekRelease`, and the new `progress` comes back from the parent. Each grant is
 * followed by one release, also when the system takes the touch away.
 */
import { useState } from "react";
import {
  type GestureResponderEvent,
  type KeyDownEvent,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { FOCUS_RING_INSIDE } from "../../../components";
import { t } from "../../../core/translator";
import type { VideoStyles } from "./styles";

export interface SeekProps {
  /**
   * From 0 to 1. The two lines share the width by it, so a value outside would give one of them a
   * negative `flexGrow`.
   */
  readonly progress: number;
  readonly isSeeking: boolean;
  /** `position` is a part of the bar's width. Beside the bar it is less than 0 or more than 1. */
  readonly onSeekGrant: (position: number) => void;
  readonly onSeek: (position: number) => void;
  readonly onSeekRelease: (position: number) => void;
}

interface Props extends SeekProps {
  readonly customStyles: VideoStyles;
  readonly shouldHideKnob?: boolean;
}

/**
 * Parts of the whole bar. Home and End are a full length, which reaches the end from anywhere once
 * `moveBy` has cut it: 0.3 + 1 becomes 1.
 */
const KEYS: Readonly<Record<string, number>> = { ArrowRight: 0.05, ArrowLeft: -0.05, Home: -1, End: 1 };
const ACTIONS: Readonly<Record<string, number>> = { increment: 0.05, decrement: -0.05 };

/** Shows how much of the film has played, and lets people go to another place in it. */
export const SeekBar = ({
  progress,
  isSeeking,
  onSeekGrant,
  onSeek,
  onSeekRelease,
  customStyles,
  shouldHideKnob = false,
}: Props) => {
  // A width above 0 until the first layout, because `positionOf` divides by it.
  const [width, setWidth] = useState(200);
  // With a `flexBasis` of 0, the lines split the row by `flexGrow` alone: at 0.25, they get a
  // quarter and three quarters.
  const played = (
    <View style={[styles.line, styles.played, { flexGrow: progress }, customStyles.seekBarProgress]} />
  );
  const rest = (
    <View style={[styles.line, styles.rest, { flexGrow: 1 - progress }, customStyles.seekBarBackground]} />
  );
  // The thin strip has no slider, so a press goes to the `Pressable` around it, which shows the
  // controls.
  if (shouldHideKnob)
    return (
      <View style={[styles.strip, customStyles.seekBar]}>
        {played}
        {rest}
      </View>
    );

  // `locationX` counts from the edge of the transparent slider that covers the bar: 50 of 200 is
  // 0.25. The parent cuts what lies beside the bar.
  const positionOf = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.locationX / width;
  // Plays a whole gesture at once. The release needs the position itself, as `progress` still has
  // the old value here.
  const moveBy = (part: number) => {
    const position = Math.min(1, Math.max(0, progress + part));
    onSeekGrant(position);
    onSeekRelease(position);
  };
  return (
    <View style={[styles.bar, customStyles.seekBar]}>
      {played}
      <View
        style={[
          styles.knob,
          customStyles.seekBarKnob,
          isSeeking && [styles.held, customStyles.seekBarKnobSeeking],
        ]}
      />
      {rest}
      <View
        role="slider"
        tabIndex={0}
        aria-label={t("SeekBar")}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(progress * 100)}
        accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
        onAccessibilityAction={({ nativeEvent }) => moveBy(ACTIONS[nativeEvent.actionName] ?? 0)}
        onKeyDown={(event: KeyDownEvent) => {
          const part = KEYS[event.nativeEvent.key];
          // Leaves other keys, such as Tab, to the browser.
          if (part === undefined) return;
          event.preventDefault();
          moveBy(part);
        }}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={(event) => onSeekGrant(positionOf(event))}
        onResponderMove={(event) => onSeek(positionOf(event))}
        onResponderRelease={(event) => onSeekRelease(positionOf(event))}
        // The system has taken over the touch, for example for a gesture from the edge.
        onResponderTerminate={() => onSeekRelease(progress)}
        style={styles.touch}
      />
    </View>
  );
};

/**
 * The knob's negative margins cancel its width, so it takes no room from the lines.
 */
const KNOB = 20;

const styles = StyleSheet.create({
  strip: { position: "absolute", left: 0, right: 0, bottom: 0, height: 3, flexDirection: "row" },
  bar: { flex: 1, height: 48, flexDirection: "row", alignItems: "center", marginHorizontal: KNOB / 2 },
  line: { flexBasis: 0, height: 3 },
  played: { backgroundColor: "white" },
  rest: { backgroundColor: "#ffffff80" },
  knob: {
    width: KNOB,
    height: KNOB,
    marginHorizontal: -KNOB / 2,
    borderRadius: KNOB / 2,
    zIndex: 1,
    backgroundColor: "white",
  },
  held: { transform: [{ scale: 1.5 }] },
  touch: {
    position: "absolute",
    inset: 0,
    zIndex: 2,
    ...FOCUS_RING_INSIDE,
    ...({ touchAction: "none" } as ViewStyle),
  },
});
