import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { DEFAULT_MARGIN, FAB } from "./FAB";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Action<Id> {
  readonly id: Id;
  readonly icon: IconName;
  readonly label: string;
}

interface Props<Id> {
  readonly actions: readonly Action<Id>[];
  readonly onPress: (id: Id) => void;
}

/** A floating button in the corner of a screen that opens into a short list of actions. */
export const ActionMenu = <Id,>({ actions, onPress }: Props<Id>) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const close = () => setIsMenuOpen(false);
  return (
    <View
      onKeyDown={({ nativeEvent }) => {
        if (nativeEvent.key === "Escape") close();
      }}
      style={layout.place}
    >
      {isMenuOpen && <Pressable aria-hidden tabIndex={-1} onPress={close} style={styles.backdrop} />}
      <View style={layout.column}>
        {isMenuOpen &&
          actions.map(({ id, icon, label }) => (
            <Touchable
              key={label}
              aria-label={label}
              onPress={() => {
                close();
                onPress(id);
              }}
              style={layout.action}
            >
              <Text variant="subtitle1" style={styles.label}>
                {label}
              </Text>
              <View style={styles.icon}>
                <Icon name={icon} color={colors.gray800} />
              </View>
            </Touchable>
          ))}
        <FAB
          icon={isMenuOpen ? "close" : "plus"}
          color={colors.white1}
          accessibilityLabel={isMenuOpen ? t("Close menu") : t("Open menu")}
          aria-expanded={isMenuOpen}
          onPress={() => setIsMenuOpen(!isMenuOpen)}
          style={{ backgroundColor: colors.blue500 }}
        />
      </View>
    </View>
  );
};

const layout = StyleSheet.create({
  place: { position: "absolute", inset: 0, justifyContent: "flex-end", pointerEvents: "box-none" },
  column: { alignItems: "flex-end", gap: 12, padding: DEFAULT_MARGIN, pointerEvents: "box-none" },
  action: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingRight: 4,
  },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    backdrop: { position: "absolute", inset: 0, backgroundColor: colors.backdrop },
    label: {
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    icon: {
      width: 48,
      height: 48,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 24,
      backgroundColor: colors.surface,
    },
  });
