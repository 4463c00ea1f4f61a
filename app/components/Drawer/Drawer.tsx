import type { ReactNode } from "react";
import { type DimensionValue, StyleSheet } from "react-native";
import { SlidingLayer } from "../portal/SlidingLayer";
import { RAISED, type AppTheme, useDynamicStyleSheet } from "../theme";

export const DrawerPosition = { Left: "left", Right: "right" } as const;
export type DrawerPosition = (typeof DrawerPosition)[keyof typeof DrawerPosition];

interface Props {
  readonly visible?: boolean;
  /** Called after the drawer has moved out, whatever closed it. */
  readonly onClose?: () => void;
  readonly position?: DrawerPosition;
  readonly width?: DimensionValue;
  /** Points. A drag closes the drawer when less of it stays on the screen; on the left, when it ends nearer to the edge. */
  readonly closeThreshold?: number;
  readonly disableAnimation?: boolean;
  /**
   * Milliseconds in which the drawer moves in and out. A drawer that was dragged part of the way takes a share of them,
   * but never less than the third value.
   */
  readonly openAnimationDuration?: number;
  readonly closeAnimationDuration?: number;
  readonly minAnimationDuration?: number;
  /** See `Layer`. */
  readonly staysWhenPressedBeside?: boolean;
  /** Names the drawer where its header has no title. */
  readonly accessibilityLabel?: string;
  readonly children: ReactNode;
}

/** Points. A shorter drag may be meant for something inside the drawer. */
const DRAG_AFTER = 20;

/** A panel that slides in from the side and can be dragged back there. */
export const Drawer = ({
  position = DrawerPosition.Right,
  width = 400,
  visible = false,
  closeThreshold = 200,
  disableAnimation = false,
  children,
  ...rest
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <SlidingLayer
      {...rest}
      visible={visible}
      side={position}
      disableAnimation={disableAnimation}
      dragAfter={disableAnimation ? undefined : DRAG_AFTER}
      leavesAfter={({ x, size, offset }) =>
        (position === DrawerPosition.Left ? x : size - offset) < closeThreshold
      }
      style={[styles.panel, styles[position], { width }]}
    >
      {children}
    </SlidingLayer>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    panel: {
      position: "absolute",
      top: 0,
      bottom: 0,
      maxWidth: "100%",
      backgroundColor: colors.surface,
      ...RAISED,
      boxShadow: "0 8px 10px #0000001F",
    },
    left: { left: 0 },
    right: { right: 0 },
  });
