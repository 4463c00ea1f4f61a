/*
 * Shows a heading and below it a grey box with the name of a person and the reason they gave. A
 * link can stand beside the heading. It takes both a label and a handler, so a caller can drop it
 * by leaving out either one.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Heading, Text, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { CARD_RADIUS } from "./cardSheet";
import { LinkButton } from "./LinkButton";

interface Props {
  /**
   * An empty title also falls back to "Reason", not just a missing one.
   */
  readonly title?: string;
  /** Both are needed for the link beside the title. */
  readonly buttonLabel?: string;
  readonly onPressButton?: () => void;
  readonly submitterName?: string | null;
  readonly submitterReason?: string | null;
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** The reason that somebody has given for a request. */
export const ReasonDisplay = ({
  title,
  buttonLabel,
  onPressButton,
  submitterName,
  submitterReason,
  containerStyle,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.block, containerStyle]}>
      <View style={styles.header}>
        <Heading level={2} variant="subtitle1" style={styles.title}>
          {title || t("Reason")}
        </Heading>
        {buttonLabel && onPressButton && (
          <LinkButton underlined label={buttonLabel} onPress={onPressButton} />
        )}
      </View>
      <View style={[styles.box, { backgroundColor: colors.gray100 }]}>
        <Text variant="subtitle1">{submitterName}:</Text>
        <Text style={styles.reason}>{submitterReason}</Text>
      </View>
    </View>
  );
};

/**
 * The title takes the free width and so pushes the link to the far edge. In the box, a short
 * reason stands beside the name, while one that doesn't fit moves to the line below it. The box
 * grows with the text from its minimum height.
 */
const styles = StyleSheet.create({
  block: { gap: 8 },
  header: { flexDirection: "row", alignItems: "center", gap: 16 },
  title: { flex: 1 },
  box: {
    minHeight: 48,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    columnGap: 8,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: CARD_RADIUS,
  },
  reason: { flexShrink: 1 },
});
