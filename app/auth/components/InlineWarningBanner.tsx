import type { Role } from "react-native";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  Text,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../components";

interface Props {
  readonly icon: IconName;
  readonly isProblem?: boolean;
  readonly role?: Role;
  readonly children: string;
}

/** Something to know before going on. */
export const InlineWarningBanner = ({ icon, isProblem = false, role, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const text = isProblem ? styles.problemText : styles.text;
  return (
    <View role={role} style={[styles.banner, isProblem && styles.problem]}>
      <Icon name={icon} color={text.color} />
      <Text variant="body2" style={[styles.words, text]}>
        {children}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    banner: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      padding: 12,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.blue50,
    },
    problem: { backgroundColor: colors.red50 },
    words: { flex: 1 },
    text: { color: colors.blue800 },
    problemText: { color: colors.red700 },
  });
