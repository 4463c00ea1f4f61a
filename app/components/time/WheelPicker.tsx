import { useEffect, useRef, useState } from "react";
import { Pressable, type ScrollViewInstance, StyleSheet, View, type ViewStyle } from "react-native";
import { clock, type TimerHandle } from "../../platform/clock";
import { Text } from "../Text";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { useStable } from "../useStable";
import { MeantScrollView } from "./MeantScrollView";

interface Props {
  readonly data: readonly string[];
  readonly selectedItemPosition: number;
  /** Called each time another item is in the middle. Without it the wheel can't be turned. */
  readonly onItemSelected?: (position: number) => void;
  readonly accessibilityLabel?: string;
}

const ROW = layoutMetrics.touchTarget;
const ROWS_AROUND = 1.5;
/** Milliseconds without a movement until the wheel rests. */
const REST = 150;
const STEPS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1, PageDown: 4, PageUp: -4 };

/** A list of values that people turn like a wheel. The one in the middle is chosen. */
export const WheelPicker = ({ data, selectedItemPosition, onItemSelected, accessibilityLabel }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const wheel = useRef<ScrollViewInstance>(null);
  /** The position at which the wheel rests, or to which it turns. */
  const position = useRef(-1);
  /** The timer that ends a turn. It is set while the wheel turns. */
  const rest = useRef<TimerHandle>(undefined);
  const [rests, setRests] = useState(0);

  const turnTo = (next: number, animated: boolean) => wheel.current?.scrollTo({ y: next * ROW, animated });
  // Turns the wheel to the owner's value, but not while it turns: that value then is one that the wheel has told itself, and
  // late on a slow device. Without a movement, since every item on the way would be told as a choice.
  const follow = useStable(() => {
    if (rest.current !== undefined || position.current === selectedItemPosition) return;
    position.current = selectedItemPosition;
    turnTo(selectedItemPosition, false);
  });
  useEffect(follow, [follow, selectedItemPosition, rests]);
  useEffect(() => () => clock.clearTimeout(rest.current), []);
  const waitForRest = () => {
    clock.clearTimeout(rest.current);
    rest.current = clock.setTimeout(() => {
      rest.current = undefined;
      // The owner's value may have changed while the wheel turned, and is followed now.
      setRests((count) => count + 1);
    }, REST);
  };

  const select = (next: number) => {
    if (next === position.current || !(next in data)) return;
    position.current = next;
    onItemSelected?.(next);
  };
  const canTurn = onItemSelected !== undefined;
  return (
    <View
      tabIndex={canTurn ? 0 : -1}
      // React Native's list of roles has no word for a wheel of values.
      {...({ role: "spinbutton", "aria-disabled": !canTurn } as object)}
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={data.length - 1}
      aria-valuenow={selectedItemPosition}
      aria-valuetext={data[selectedItemPosition]}
      onKeyDown={(event) => {
        const step = STEPS[event.nativeEvent.key];
        if (step === undefined || !canTurn) return;
        event.preventDefault();
        event.stopPropagation();
        const next = Math.max(0, Math.min(data.length - 1, position.current + step));
        turnTo(next, false);
        select(next);
      }}
      style={styles.frame}
    >
      <View style={styles.mark} />
      <MeantScrollView
        ref={wheel}
        aria-hidden
        scrollEnabled={canTurn}
        showsVerticalScrollIndicator={false}
        snapToInterval={ROW}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          waitForRest();
          select(Math.round(nativeEvent.contentOffset.y / ROW));
        }}
        contentContainerStyle={styles.rows}
        style={SNAPPING}
      >
        {data.map((text, index) => (
          <Pressable
            key={index}
            tabIndex={-1}
            disabled={!canTurn}
            onPress={() => turnTo(index, true)}
            style={[styles.row, SNAPPED]}
          >
            <Text numberOfLines={1} style={index !== selectedItemPosition && styles.other}>
              {text}
            </Text>
          </Pressable>
        ))}
      </MeantScrollView>
    </View>
  );
};

// What `snapToInterval` is in a browser. The value of `overflowY` leaves out the shade of lists, which would float there.
const SNAPPING = { scrollSnapType: "y mandatory", overflowY: "scroll" } as ViewStyle;
const SNAPPED = { scrollSnapAlign: "center" } as ViewStyle;

const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    frame: { height: ROW * (1 + 2 * ROWS_AROUND), overflow: "hidden" },
    mark: {
      position: "absolute",
      top: ROW * ROWS_AROUND,
      left: 8,
      right: 8,
      height: ROW,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: dark ? colors.blue200 : colors.blue50,
      ...RAISED,
    },
    rows: { paddingVertical: ROW * ROWS_AROUND },
    row: { height: ROW, alignItems: "center", justifyContent: "center" },
    other: { color: colors.textMuted },
  });
