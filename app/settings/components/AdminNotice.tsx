/*
 * Renders one fixed notice in the theme's error color, with a divider below it. It checks no
 * rights itself, so whoever renders it decides who sees it.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";

/** Stands above what only device admins may change, for everybody else. */
export const AdminNotice = () => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.adminMessageContainer}>
      <Text variant="subtitle1" style={styles.adminMessage}>
        {t(
          "Note: The features below require Device Admin access. Please make sure you are logged in as an admin.",
        )}
      </Text>
    </View>
  );
};

/**
 * Takes its colors from the current theme. The height is only a minimum, so a longer translation
 * can wrap without being cut.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    adminMessageContainer: {
      minHeight: 72,
      justifyContent: "center",
      paddingVertical: 10,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    adminMessage: { marginHorizontal: 10, color: colors.error },
  });
