import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  Text,
  layoutMetrics,
  useDynamicStyleSheet,
} from "../../../components";

interface Props {
  readonly iconName: IconName;
  readonly text: string;
  /** Something has gone wrong already, and not only could. */
  readonly isFailure?: boolean;
}

/** A warning or error within a set-up screen. */
export const InlineWarningBanner = ({ iconName, text, isFailure = false }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role={isFailure ? "alert" : undefined} style={[styles.banner, isFailure && styles.failure]}>
      <Icon name={iconName} size={25} color={styles.icon.color} />
      <Text variant="body2" style={[styles.text, isFailure && styles.failureText]}>
        {text}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    banner: {
      flexDirection: "row",
      alignItems: "center",
      gap: 14,
      padding: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.mini,
    },
    failure: { borderColor: colors.red50, backgroundColor: colors.red50 },
    icon: { color: colors.error },
    text: { flex: 1 },
    failureText: { color: colors.error },
  });
