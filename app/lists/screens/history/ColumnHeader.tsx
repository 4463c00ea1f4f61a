import { Pressable, StyleSheet, View } from "react-native";
import { Heading, Icon, Text } from "../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";

interface Props {
  readonly title: string;
  readonly subtitle?: string | null;
  readonly onBack?: () => void;
}

/** Names the lists in a column of the history, and leads back to the groups that they come from. */
export const ColumnHeader = ({ title, subtitle, onBack }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const texts = (
    <View style={styles.texts}>
      <Heading level={2} variant="subtitle1" numberOfLines={2} style={styles.title}>
        {title}
      </Heading>
      {subtitle != null && (
        <Text variant="body2" style={styles.subtitle}>
          {subtitle}
        </Text>
      )}
    </View>
  );
  if (!onBack) return <View style={styles.row}>{texts}</View>;
  return (
    <Pressable
      role="button"
      aria-label={[t("Go back"), title, subtitle].filter(Boolean).join(", ")}
      onPress={onBack}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name="arrow-left" />
      {texts}
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 64,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    pressed: { opacity: 0.75 },
    texts: { flex: 1 },
    title: { fontWeight: "600" },
    subtitle: { color: colors.textMuted },
  });
