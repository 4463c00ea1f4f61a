import { StyleSheet } from "react-native";
import { Text } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";

/** For an item that this version can't answer yet. */
export const UnavailableItem = () => {
  const { colors } = useAppTheme();
  return (
    <Text variant="body2" style={[styles.text, { color: colors.textMuted }]}>
      {t("Not available in this version yet.")}
    </Text>
  );
};

const styles = StyleSheet.create({ text: { fontStyle: "italic" } });
