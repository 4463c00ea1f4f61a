/*
 * Draws a bar with the name of the person for whom a manager acts. It holds no state: pressing the
 * name asks the caller to offer somebody else, and Done tells it that the manager is finished.
 */
import { StyleSheet, View } from "react-native";
import { Button, Icon, Text, Touchable, layoutMetrics, useAppTheme } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly name: string;
  /** Lets the manager choose somebody else. */
  readonly onNamePress: () => void;
  readonly onDonePress: () => void;
}

/** Shows for whom a manager acts. */
export const ProxyAppBar = ({ name, onNamePress, onDonePress }: Props) => {
  const { colors } = useAppTheme();
  // Shared by the caption and the name, so that both keep the colour of the arrow.
  const color = { color: colors.primary };
  return (
    <View style={[styles.bar, { borderBottomColor: colors.divider, backgroundColor: colors.blue50 }]}>
      <View style={styles.person}>
        <Text variant="h6" style={color}>
          {t("Acting as")}
        </Text>
        <Touchable aria-label={t("Act as a different person")} onPress={onNamePress} style={styles.name}>
          <Text variant="h5" numberOfLines={1} style={[styles.text, color]}>
            {name}
          </Text>
          <Icon name="chevron-down" color={colors.primary} />
        </Touchable>
      </View>
      <Button asLink onPress={onDonePress}>
        {t("Done")}
      </Button>
    </View>
  );
};

/**
 * The minWidth of 0 on person and the flexShrink on text let a long name be cut to one line.
 * Without them it could push the arrow or the Done button out of the bar.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingHorizontal: 16,
    paddingTop: 8,
    borderBottomWidth: 1,
  },
  person: { flex: 1, minWidth: 0 },
  name: { minHeight: layoutMetrics.touchTarget, flexDirection: "row", alignItems: "center", gap: 4 },
  text: { flexShrink: 1 },
});
