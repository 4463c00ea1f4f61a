import { StyleSheet, View } from "react-native";
import { Icon, IconButton, layoutMetrics, lightTheme, Text } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly message: string;
  /** Adds a button for another try. */
  readonly restartCamera?: () => void;
}

/** Shown in place of the live picture, so it is dark in both themes. */
export const CameraMessageBox = ({ message, restartCamera }: Props) => (
  <View style={styles.box}>
    <Icon name="camera-off-outline" size={layoutMetrics.icon.xlg} color={colors.white1} />
    <Text variant="body2" style={styles.message}>
      {message}
    </Text>
    {restartCamera && (
      <IconButton
        iconName="refresh"
        size={34}
        color={colors.white1}
        accessibilityLabel={t("Try again")}
        onPress={restartCamera}
      />
    )}
  </View>
);

const { colors } = lightTheme;

const styles = StyleSheet.create({
  box: { flex: 1, alignItems: "center", justifyContent: "center", gap: 12, padding: 20 },
  message: { color: colors.white1, textAlign: "center" },
});
