/*
 * Draws the heading of a dashboard part, with an optional subtitle below it and an arrow button
 * beside it that calls back to the caller.
 */
import { StyleSheet, View } from "react-native";
import { Heading, IconButton, Text, useAppTheme } from "../../components";
import { t } from "../../core/translator";

interface Props {
  /** In the person's language. */
  readonly title: string;
  /**
   * Left out when undefined. An empty string still gets its own text element.
   */
  readonly subtitle?: string;
  /** Opens the screen with everything that this part of the dashboard shows the first of. */
  readonly onPress: () => void;
}

export const DashboardHeader = ({ title, subtitle, onPress }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Heading level={2} variant="h6">
          {title}
        </Heading>
        {subtitle !== undefined && (
          <Text variant="subtitle1" style={{ color: colors.textMuted }}>
            {subtitle}
          </Text>
        )}
      </View>
      <IconButton
        iconName="arrow-right"
        accessibilityLabel={t("View %{title}", { title })}
        onPress={onPress}
      />
    </View>
  );
};

/**
 * The texts take the width that the arrow leaves. With minWidth 0 they may shrink below their
 * content's width, so a long title doesn't push the arrow out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  texts: { flex: 1, minWidth: 0 },
});
