import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../components";
import { rememberFocus } from "../../../components/focus";
import { LeavingContext } from "../../../components/portal/Portal";
import { SlidingPanel } from "../../../platform/slidingPanel";

interface Props {
  /** Id of the person who is shown. */
  readonly id: string;
  readonly onClosed: () => void;
  /** Gets a function that closes the pane without asking about unsaved changes. */
  readonly children: (close: () => void) => ReactNode;
}

/** Fills the screen on phones, and slides in beside the list elsewhere. */
export const PersonPane = ({ id, onClosed, children }: Props) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  /** Id of the person whose pane slides out. If another person is opened meanwhile, the pane comes back. */
  const [leavingId, setLeavingId] = useState<string | null>(null);

  const returnFocus = useRef<() => void>(undefined);
  // A layout effect runs before the browser takes the focus from the pressed row, which phones hide.
  useLayoutEffect(() => void (returnFocus.current = rememberFocus()), [id]);
  useEffect(() => () => returnFocus.current?.(), []);

  const duration = isMobile ? 0 : SLIDE;
  return (
    // The same elements on phones, or what was typed would go when a phone is turned.
    <View style={isMobile ? styles.fill : styles.place}>
      <SlidingPanel
        side="right"
        isShown={leavingId !== id}
        onGone={onClosed}
        openDuration={duration}
        closeDuration={duration}
        minDuration={0}
        leavesAfter={() => false}
        shade={null}
        style={[styles.panel, !isMobile && styles.beside]}
      >
        <LeavingContext value={leavingId === id}>{children(() => setLeavingId(id))}</LeavingContext>
      </SlidingPanel>
    </View>
  );
};

const SLIDE = 600;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flex: 1, overflow: "hidden" },
    place: { width: "50%", overflow: "hidden" },
    panel: { ...StyleSheet.absoluteFill, backgroundColor: colors.background },
    beside: { borderLeftWidth: 1, borderLeftColor: colors.gray300 },
  });
