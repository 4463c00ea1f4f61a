import type { ReactNode } from "react";
import { ScrollView, type ScrollViewProps, StyleSheet, View } from "react-native";
import { SlidingLayer } from "../portal/SlidingLayer";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";

interface Props {
  /** Draws the top of the sheet, by which it can be dragged. */
  readonly renderHeader?: (sheet: { readonly closeSheet: () => void }) => ReactNode;
  readonly renderContent?: () => ReactNode;
  /** Called after the sheet has moved out, whatever closed it. */
  readonly onClose?: () => void;
  readonly visible?: boolean;
  /** Props of the scrolling content. */
  readonly contentProps?: ScrollViewProps;
  /** Names the sheet where its header has no title. */
  readonly accessibilityLabel?: string;
  /** Names the shade, where only a press on that closes the sheet. */
  readonly overlayAccessibilityLabel?: string;
}

const DRAG_AFTER = 8;
/**
 * Seconds for which a fling is taken to go on after the finger has left. Where it would end decides whether the sheet
 * closes.
 */
const FLING = 0.2;

/** Rises from the bottom as high as its content needs, and closes when it is dragged down. */
export const BottomSheet = ({
  renderHeader,
  renderContent,
  onClose,
  visible = true,
  contentProps,
  accessibilityLabel,
  overlayAccessibilityLabel,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <SlidingLayer
      accessibilityLabel={accessibilityLabel}
      overlayAccessibilityLabel={overlayAccessibilityLabel}
      visible={visible}
      onClose={onClose}
      side="bottom"
      dragAfter={DRAG_AFTER}
      leavesAfter={({ offset, velocity, size }) => offset + FLING * velocity > size / 2}
      renderHandle={(closeSheet) => (
        <>
          <View style={styles.grip} />
          {renderHeader?.({ closeSheet })}
        </>
      )}
      style={styles.sheet}
    >
      {renderContent && (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          {...contentProps}
          style={[styles.scroll, contentProps?.style]}
          contentContainerStyle={[styles.content, contentProps?.contentContainerStyle]}
        >
          {renderContent()}
        </ScrollView>
      )}
    </SlidingLayer>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    sheet: {
      position: "absolute",
      right: 0,
      bottom: 0,
      left: 0,
      maxWidth: 640,
      maxHeight: "90%",
      marginHorizontal: "auto",
      borderTopLeftRadius: layoutMetrics.borderRadius.lg,
      borderTopRightRadius: layoutMetrics.borderRadius.lg,
      backgroundColor: colors.surface,
      ...RAISED,
      boxShadow: "0 -4px 16px #0000001F",
    },
    grip: {
      width: 40,
      height: 4,
      alignSelf: "center",
      marginTop: 8,
      borderRadius: 2,
      backgroundColor: colors.gray400,
    },
    scroll: { flexGrow: 0, flexShrink: 1 },
    content: { padding: 16 },
  });
