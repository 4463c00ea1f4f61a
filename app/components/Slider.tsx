import { useRef, useState } from "react";
import {
  type GestureResponderEvent,
  type KeyDownEvent,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";

interface Props {
  readonly value: number;
  readonly minimumValue?: number;
  readonly maximumValue?: number;
  readonly step?: number;
  /** Called while somebody moves the slider, and with the old value when that turns out to be a scroll of the page. */
  readonly onValueChange?: (value: number) => void;
  /** Called once, when the slider is let go. */
  readonly onSlidingComplete?: (value: number) => void;
  readonly disabled?: boolean;
  readonly accessibilityLabel: string;
  readonly style?: StyleProp<ViewStyle>;
}

const THUMB = 24;
const STEPS: Readonly<Record<string, number>> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  PageUp: 5,
  PageDown: -5,
  Home: -Infinity,
  End: Infinity,
};
const ACTIONS: Readonly<Record<string, number>> = { increment: 1, decrement: -1 };

/** A number between two others, by finger, mouse or keyboard. */
export const Slider = ({
  value,
  minimumValue = 0,
  maximumValue = 1,
  step = 1,
  onValueChange,
  onSlidingComplete,
  disabled = false,
  accessibilityLabel,
  style,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const width = useRef(1);
  /** The value at the finger. In a ref, since several moves can come before it is drawn again. */
  const latest = useRef<number | null>(null);
  const [held, setHeld] = useState<number | null>(null);
  /** A browser goes on telling of the finger with which it scrolls the page. */
  const isScrolling = useRef(false);
  const shown = held ?? value;

  const fit = (wanted: number): number => {
    const steps = Math.round((wanted - minimumValue) / step);
    // Rounded, since sums of binary fractions such as 0.1 * 3 are not exact.
    const fitting = Number((minimumValue + steps * step).toFixed(6));
    return Math.min(maximumValue, Math.max(minimumValue, fitting));
  };
  const valueAt = ({ nativeEvent: { locationX } }: GestureResponderEvent): number =>
    fit(minimumValue + ((locationX - THUMB / 2) / width.current) * (maximumValue - minimumValue));
  const hold = (next: number | null) => {
    latest.current = next;
    setHeld(next);
  };
  const begin = (event: GestureResponderEvent) => {
    isScrolling.current = false;
    follow(event);
  };
  const follow = (event: GestureResponderEvent) => {
    if (isScrolling.current) return;
    const next = valueAt(event);
    if (next === (latest.current ?? value)) return;
    hold(next);
    onValueChange?.(next);
  };
  const letGo = () => {
    const last = latest.current;
    hold(null);
    if (last !== null) onSlidingComplete?.(last);
  };
  const giveBack = () => {
    isScrolling.current = true;
    if (latest.current === null) return;
    hold(null);
    onValueChange?.(value);
  };
  const moveBy = (steps: number) => {
    const next =
      Math.abs(steps) === Infinity ? fit(steps > 0 ? maximumValue : minimumValue) : fit(value + steps * step);
    if (next === value) return;
    onValueChange?.(next);
    onSlidingComplete?.(next);
  };
  const place = `${((shown - minimumValue) / (maximumValue - minimumValue)) * 100}%` as const;
  return (
    <View
      role="slider"
      tabIndex={disabled ? -1 : 0}
      aria-disabled={disabled}
      aria-label={accessibilityLabel}
      aria-valuemin={minimumValue}
      aria-valuemax={maximumValue}
      aria-valuenow={shown}
      accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
      onAccessibilityAction={({ nativeEvent }) => moveBy(ACTIONS[nativeEvent.actionName] ?? 0)}
      onKeyDown={(event: KeyDownEvent) => {
        const steps = STEPS[event.nativeEvent.key];
        if (steps === undefined || disabled) return;
        event.preventDefault();
        moveBy(steps);
      }}
      onStartShouldSetResponder={() => !disabled}
      // Otherwise a list around it would take the finger after the first step.
      onResponderTerminationRequest={() => false}
      onResponderGrant={begin}
      onResponderMove={follow}
      onResponderRelease={letGo}
      onResponderTerminate={letGo}
      onPointerCancel={giveBack}
      style={[styles.area, disabled && styles.disabled, style]}
    >
      <View
        onLayout={({ nativeEvent }) => {
          width.current = nativeEvent.layout.width;
        }}
        style={styles.track}
      >
        <View style={[styles.filled, { width: place }]} />
        <View style={[styles.thumb, { left: place }]} />
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    area: {
      minWidth: 160,
      height: layoutMetrics.touchTarget,
      justifyContent: "center",
      paddingHorizontal: THUMB / 2,
      // A mouse that is dragged would select the texts around.
      userSelect: "none",
      ...SIDEWAYS,
    },
    disabled: { opacity: 0.38 },
    // All touches are the slider's own, so that their place is told within it.
    track: { height: 4, borderRadius: 2, backgroundColor: colors.border, pointerEvents: "none" },
    filled: { height: 4, borderRadius: 2, backgroundColor: colors.blue500 },
    thumb: {
      position: "absolute",
      top: 2 - THUMB / 2,
      width: THUMB,
      height: THUMB,
      marginLeft: -THUMB / 2,
      borderRadius: THUMB / 2,
      backgroundColor: colors.blue500,
      boxShadow: "0 1px 3px #00000040",
    },
  });

// A browser goes on scrolling up and down from here, and leaves the other direction to the slider.
const SIDEWAYS = { touchAction: "pan-y" } as ViewStyle;
