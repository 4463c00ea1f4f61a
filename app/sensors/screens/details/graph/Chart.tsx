import { memo, useMemo, useState } from "react";
import {
  type GestureResponderEvent,
  type KeyDownEvent,
  type PointerEvent,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import Svg, { Path } from "react-native-svg";
import { type AppTheme, KEEPS_COLORS, Text, useAppTheme, useDynamicStyleSheet } from "../../../../components";
import { NO_READING_VALUE } from "../../../constants";
import { findNearest, layOut } from "./geometry";
import { isMeasured, type Point, type ShownReadings } from "./points";

interface Props extends ShownReadings {
  readonly points: readonly Point[];
  readonly width: number;
  readonly height: number;
}

const STEPS: Readonly<Record<string, number>> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  PageUp: 10,
  PageDown: -10,
  Home: -Infinity,
  End: Infinity,
};
const ACTIONS: Readonly<Record<string, number>> = { increment: 1, decrement: -1 };

/** A graph of readings over time. A finger, the mouse or the arrow keys choose a reading, whose value is then shown. */
export const Chart = ({ points, lines, width, height, title, unit, formatTime }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const describeThreshold = (value: number) => `${Number(value.toFixed(1))}${unit}`;
  const room = CHARACTER_WIDTH * Math.max(0, ...lines.map((value) => describeThreshold(value).length));
  const geometry = useMemo(
    () => layOut(points, lines, width, height, room),
    [points, lines, width, height, room],
  );
  const [chosen, setChosen] = useState<number | null>(null);
  const measured = useMemo(
    () => geometry.points.flatMap((point, at) => (isMeasured(point) ? [at] : [])),
    [geometry],
  );
  const current = geometry.points[chosen ?? measured.at(-1) ?? 0];
  const describeValue = (value: number | null | undefined) =>
    value == null ? NO_READING_VALUE : `${value.toFixed(2)} ${unit}`;

  const follow = ({ nativeEvent }: GestureResponderEvent) =>
    setChosen(findNearest(geometry.points, nativeEvent.locationX));
  const moveBy = (steps: number) => {
    const from = chosen === null ? measured.length - 1 : measured.findLastIndex((at) => at <= chosen);
    const to = Math.min(measured.length - 1, Math.max(0, from + steps));
    setChosen(measured[to] ?? null);
  };
  return (
    <View
      role="slider"
      tabIndex={0}
      aria-label={title}
      aria-valuemin={0}
      aria-valuemax={points.length - 1}
      aria-valuenow={chosen ?? measured.at(-1) ?? 0}
      aria-valuetext={current && `${describeValue(current.value)}, ${formatTime(current.time)}`}
      accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
      onAccessibilityAction={({ nativeEvent }) => moveBy(ACTIONS[nativeEvent.actionName] ?? 0)}
      onKeyDown={(event: KeyDownEvent) => {
        const steps = STEPS[event.nativeEvent.key];
        if (steps === undefined) return;
        event.preventDefault();
        moveBy(steps);
      }}
      onBlur={() => setChosen(null)}
      onStartShouldSetResponder={() => true}
      // Keeps the finger's movement for the graph, or the page would scroll after the first step. Where a browser has begun to
      // scroll, the finger is no longer choosing.
      onResponderTerminationRequest={({ nativeEvent }) => isScroll(nativeEvent)}
      onResponderTerminate={() => setChosen(null)}
      onResponderGrant={follow}
      onResponderMove={follow}
      onPointerMove={({ nativeEvent }: PointerEvent) => {
        if (nativeEvent.pointerType === "mouse") setChosen(findNearest(geometry.points, nativeEvent.offsetX));
      }}
      onPointerLeave={({ nativeEvent }: PointerEvent) => {
        if (nativeEvent.pointerType === "mouse") setChosen(null);
      }}
      style={[styles.chart, { width, height }]}
    >
      <Curves
        {...geometry}
        width={width}
        height={height}
        isSinglePoint={measured.length === 1}
        isDense={width / points.length < LINE_WIDTH}
      />
      {geometry.thresholds.map(
        ({ value, y }, at, all) =>
          y - (all[at - 1]?.y ?? -Infinity) > THRESHOLD_HEIGHT && (
            <Text key={value} variant="caption" style={[styles.threshold, { top: y }]}>
              {describeThreshold(value)}
            </Text>
          ),
      )}
      {chosen !== null && current?.y != null && (
        <>
          <View style={[styles.marker, KEEPS_COLORS, { left: current.x, top: current.y }]} />
          <View style={[styles.tip, placeTip(current.x, current.y, width, height)]}>
            <Text variant="subtitle2">{describeValue(current.value)}</Text>
            <Text variant="caption">{formatTime(current.time)}</Text>
          </View>
        </>
      )}
    </View>
  );
};

const isScroll = (event: object): boolean => "type" in event && event.type === "scroll";

const LINE_WIDTH = 4;

interface CurvesProps {
  readonly curve: string;
  readonly dots: string;
  readonly thresholds: readonly { readonly y: number }[];
  readonly width: number;
  readonly height: number;
  readonly isSinglePoint: boolean;
  /** The points stand so close that lines and dots have to be thin. */
  readonly isDense: boolean;
}

/** A component of its own, so that a moving finger doesn't draw the curves again. */
const Curves = memo(({ curve, dots, thresholds, width, height, isSinglePoint, isDense }: CurvesProps) => {
  const { colors } = useAppTheme();
  const lineWidth = isDense ? LINE_WIDTH / 2 : LINE_WIDTH;
  return (
    <Svg width={width} height={height} aria-hidden>
      <Path
        d={thresholds.map(({ y }) => `M0 ${y}H${width}`).join("")}
        stroke={colors.border}
        strokeWidth={1.5}
        strokeDasharray="6 6"
      />
      {!isSinglePoint && (
        <Path d={curve} fill="none" stroke={colors.primary} strokeWidth={lineWidth} strokeLinejoin="round" />
      )}
      <Path
        d={dots}
        stroke={isDense ? colors.primary : colors.blue900}
        strokeWidth={isSinglePoint ? 12 : lineWidth}
        strokeLinecap="round"
      />
    </Svg>
  );
});

/**
 * Thresholds that are nearer to each other than this would cover each other's values, so only the upper one tells its
 * value.
 */
const THRESHOLD_HEIGHT = 16;
/** Pixels for each character of a value. Most are narrower. */
const CHARACTER_WIDTH = 8;
const MARKER = 20;
const TIP_WIDTH = 136;
const TIP_HEIGHT = 56;

/** Places the value above its point, or below where there is no room, and always inside the graph. */
const placeTip = (x: number, y: number, width: number, height: number): ViewStyle => {
  const left = Math.min(Math.max(0, x - TIP_WIDTH / 2), width - TIP_WIDTH);
  return y > TIP_HEIGHT + MARKER ? { left, bottom: height - y + MARKER } : { left, top: y + MARKER };
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    chart: {
      // A dragged mouse would select the texts around the graph.
      userSelect: "none",
      ...FOLLOWS_SIDEWAYS,
    },
    threshold: {
      position: "absolute",
      left: 0,
      color: colors.textMuted,
      pointerEvents: "none",
    },
    marker: {
      position: "absolute",
      width: MARKER,
      height: MARKER,
      marginLeft: -MARKER / 2,
      marginTop: -MARKER / 2,
      borderWidth: 3,
      borderRadius: MARKER / 2,
      borderColor: colors.black2,
      backgroundColor: colors.white1,
      pointerEvents: "none",
    },
    tip: {
      position: "absolute",
      width: TIP_WIDTH,
      alignItems: "center",
      padding: 8,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: colors.border,
      backgroundColor: colors.surface,
      pointerEvents: "none",
    },
  });

// Only sideways does a finger choose: on a phone on its side the graph fills the screen, and the page could not be scrolled.
const FOLLOWS_SIDEWAYS = { touchAction: "pan-y pinch-zoom" } as object as ViewStyle;
