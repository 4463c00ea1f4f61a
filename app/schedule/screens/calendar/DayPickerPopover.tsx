/*
 * Shows a temporary message under whatever render draws. The anchor gets showPopover and decides
 * when to call it, while the open state and its timer stay in here.
 */
import { type ReactNode, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  RAISED,
  Text,
  Touchable,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../../components";
import { messageTimer } from "../../../components/messageTimer";
import { clock } from "../../../platform/clock";

interface Props {
  /** Draws the part of the screen to which the message belongs. */
  readonly render: (popover: { readonly showPopover: () => void }) => ReactNode;
  readonly children: string;
}

/** Milliseconds to read two sentences. */
const READING_TIME = 8000;

/** A message below its anchor. It disappears at a tap, or by itself. */
export const DayPickerPopover = ({ render, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isOpen, setIsOpen] = useState(false);
  // The cleanup runs when the message closes or the component unmounts, so no old timer can close
  // a message opened later. Calling showPopover while it is open changes no state, so the time
  // isn't extended.
  useEffect(() => {
    if (!isOpen) return undefined;
    const timer = messageTimer.start(() => setIsOpen(false), READING_TIME);
    return () => clock.clearTimeout(timer);
  }, [isOpen]);
  return (
    <View style={styles.anchor}>
      {render({ showPopover: () => setIsOpen(true) })}
      <View aria-live="polite" style={styles.place}>
        {isOpen && (
          <Touchable onPress={() => setIsOpen(false)} style={styles.message}>
            <Text style={styles.text}>{children}</Text>
          </Touchable>
        )}
      </View>
    </View>
  );
};

/**
 * The message is placed absolutely at the anchor's lower edge, so it covers what follows instead
 * of pushing it down. With box-none, the empty area around it lets touches through.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    anchor: { zIndex: 1 },
    place: { position: "absolute", top: "100%", left: 16, right: 16, pointerEvents: "box-none" },
    message: {
      padding: 16,
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.text,
      ...RAISED,
    },
    text: { color: colors.background },
  });
