/*
 * Draws one group of the menu as a row that opens and closes, with a row for each component. A
 * press changes isTurned at once, which turns the arrow, and isOpen follows after a delay, which
 * shows or hides the components. Which component is marked as current comes from the sandbox, not
 * from a press here.
 */
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { Text } from "../../../components/Text";
import { FOCUS_RING_INSIDE, layoutMetrics } from "../../../components/theme";
import { motion } from "../../../components/theme/motion";
import { Touchable } from "../../../components/Touchable";
import { clock } from "../../../platform/clock";
import { TransitionView } from "../../../platform/transitionView";
import { useSandbox } from "../core/Sandbox";
import { checkIsSame } from "../core/sandboxState";
import { useTheme } from "../core/theme";
import type { ActiveComponent } from "../types";

interface Props {
  readonly title: string;
  /**
   * Names have to differ within a group, as they are the keys of the rows.
   */
  readonly subItems: readonly ActiveComponent[];
  readonly onPress: (component: ActiveComponent) => void;
}

/** In milliseconds. */
const TURN = 100;

/** An entry of the menu. Its components show once the arrow has turned. */
export const MenuItem = ({ title, subItems, onPress }: Props) => {
  const { colors } = useTheme();
  const { activeComponent } = useSandbox();
  // What the user asked for last. The arrow and aria-expanded follow it without delay.
  const [isTurned, setIsTurned] = useState(false);
  // Whether the components are drawn. It lags behind isTurned by TURN, both on opening and on
  // closing.
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    // Both agree at the start and again once the timer has run, so there is nothing to wait for.
    if (isOpen === isTurned) return undefined;
    const turning = clock.setTimeout(() => setIsOpen(isTurned), TURN);
    // A second press within 100 ms drops the waiting timer. Both states are then false again, and
    // the components never appear.
    return () => clock.clearTimeout(turning);
  }, [isOpen, isTurned]);
  return (
    <>
      <Touchable aria-expanded={isTurned} onPress={() => setIsTurned(!isTurned)} style={styles.row}>
        <Text variant="subtitle2" numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        <TransitionView style={[styles.arrow, isTurned && styles.turned]}>
          <Text aria-hidden variant="caption" style={{ color: colors.disabled }}>
            ▶
          </Text>
        </TransitionView>
      </Touchable>
      {isOpen &&
        subItems.map((component) => {
          const isActive = checkIsSame(activeComponent, component);
          return (
            <Touchable
              key={component.name}
              aria-current={isActive ? "page" : undefined}
              onPress={() => onPress(component)}
              style={[styles.row, styles.subItem, isActive && { backgroundColor: colors.surface }]}
            >
              <Text variant="body2" style={[styles.subTitle, { color: colors.text }]}>
                {component.name}
              </Text>
            </Touchable>
          );
        })}
    </>
  );
};

/**
 * The arrow takes its duration from TURN, the same value as the timer, so the components change
 * just as the turn ends. In subItem, paddingLeft wins over the paddingHorizontal of row, which
 * indents components by 32 instead of 16.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingHorizontal: 16,
    ...FOCUS_RING_INSIDE,
  },
  subItem: { paddingLeft: 32 },
  title: { flex: 1 },
  subTitle: { flexShrink: 1 },
  arrow: motion({ transitionProperty: "transform", transitionDuration: `${TURN}ms` }),
  turned: { transform: [{ rotate: "90deg" }] },
});
