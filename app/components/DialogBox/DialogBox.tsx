import type { ReactNode } from "react";
import type { DimensionValue, StyleProp, ViewStyle } from "react-native";
import { CentredPanel } from "../portal/CentredPanel";
import { PanelHeader } from "./PanelHeader";

/** A minimum in percent wins over the width. */
const SIZES = {
  xsmall: { width: 300, maxWidth: "90%" },
  small: { width: 400 },
  medium: { width: 550, minWidth: "75%" },
  large: { width: 700, minWidth: "85%" },
  full: { width: "100%", height: "100%", borderRadius: 0 },
} as const satisfies Record<string, Record<string, DimensionValue>>;

export type DialogSize = keyof typeof SIZES;

interface Props {
  readonly open?: boolean;
  /** Called by the dialog's close button, a press beside it, the Escape key and the system's way back. */
  readonly close?: () => void;
  /** See `DialogFrame`. */
  readonly onLedAway?: () => void;
  readonly staysWhenPressedBeside?: boolean;
  readonly title?: string;
  readonly hideCloseButton?: boolean;
  readonly size?: DialogSize;
  /** Names the dialog where it has no title. */
  readonly accessibilityLabel?: string;
  readonly innerStyle?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A question, a notice or a short form in the middle of the screen. */
export const DialogBox = ({
  open = true,
  close,
  onLedAway,
  staysWhenPressedBeside,
  title,
  hideCloseButton = false,
  size = "small",
  accessibilityLabel,
  innerStyle,
  children,
}: Props) =>
  open && (
    <CentredPanel
      accessibilityLabel={accessibilityLabel}
      onDismiss={close}
      onLedAway={onLedAway}
      staysWhenPressedBeside={staysWhenPressedBeside}
      fillsScreen={size === "full"}
      style={[SIZES[size], innerStyle]}
    >
      {title !== undefined && (
        <PanelHeader title={title} onClosePress={hideCloseButton ? undefined : close} />
      )}
      {children}
    </CentredPanel>
  );
