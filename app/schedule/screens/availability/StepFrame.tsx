/*
 * Gives each step the same three parts: a bar with the way back, the content, and a footer with
 * one button. It holds no state of its own; the caller decides what going back and continuing do,
 * and whether the button can be pressed.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Heading, IconButton, useAppTheme } from "../../../components";
import { GradientEdgeView } from "../../../components/GradientEdgeView";
import { PromoButton } from "../../../components/PromoButton";
import { t } from "../../../core/translator";
import { useWayBack } from "../../../router";

interface Props {
  readonly title: string;
  /** Called by the arrow and by the system's Back. */
  readonly onBack: () => void;
  readonly buttonLabel?: string;
  readonly onButtonPress: () => void;
  /** False while something has to load first. */
  readonly isReady?: boolean;
  /**
   * Shows the button as loading and locks it, which prevents a second press while the first is
   * still being handled. The arrow stays usable.
   */
  readonly isBusy?: boolean;
  /** Has to scroll by itself. */
  readonly children: ReactNode;
}

/** The frame of a step: the way back above it, the button to the next step below. */
export const StepFrame = ({
  title,
  onBack,
  buttonLabel = t("Continue"),
  onButtonPress,
  isReady = true,
  isBusy = false,
  children,
}: Props) => {
  const { colors } = useAppTheme();
  // Registers the same handler that the arrow uses, so both ways back run the caller's clean-up
  // and carry the same state.
  useWayBack(onBack);
  return (
    <View style={styles.fill}>
      <View style={[styles.bar, { borderBottomColor: colors.divider }]}>
        <IconButton iconName="arrow-left" accessibilityLabel={t("Go back")} onPress={onBack} />
        <Heading variant="h6" style={styles.title}>
          {title}
        </Heading>
      </View>
      <View style={styles.content}>{children}</View>
      <GradientEdgeView style={styles.footer}>
        <PromoButton
          label={buttonLabel}
          buttonColor={colors.accent}
          loading={isBusy}
          disabled={isBusy || !isReady}
          onPress={onButtonPress}
          style={styles.button}
        />
      </GradientEdgeView>
    </View>
  );
};

/**
 * The content gets the height left between bar and footer. `minHeight: 0` lets it become smaller
 * than what it holds, so that a long list scrolls inside it and doesn't push the button off the
 * screen.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: {
    minHeight: 56,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingHorizontal: 4,
    borderBottomWidth: 1,
  },
  title: { flex: 1 },
  content: { flex: 1, minHeight: 0 },
  footer: { alignItems: "center", paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
  button: { width: "100%", maxWidth: 512 },
});
