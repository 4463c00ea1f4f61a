import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "../icon/Icon";
import { choiceRole } from "../Menu/choiceRole";
import { Text } from "../Text";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";

interface MenuEntry {
  readonly menuText: string;
  readonly onPress: () => void;
}

interface Props {
  readonly menuConfig: readonly MenuEntry[];
  /** Position of the chosen entry. */
  readonly menuIndex?: number;
  /** With several entries: keeps which one was chosen, and runs its action. */
  readonly setMenuItemIndex?: (index: number, onPress: () => void) => void;
  /** Further rows. */
  readonly children?: ReactNode;
}

/** The small card of entries under an app bar. The page shows and hides it. */
export const FloatingMenu = ({ menuConfig, menuIndex, setMenuItemIndex, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const hasMultiple = menuConfig.length > 1;
  return (
    <View role="menu" style={styles.card}>
      {menuConfig.map(({ menuText, onPress }, index) => (
        <FloatingMenuItem
          key={index}
          text={menuText}
          hasMultiple={hasMultiple}
          showCheck={index === menuIndex}
          onPress={hasMultiple ? () => setMenuItemIndex?.(index, onPress) : onPress}
        />
      ))}
      {children}
    </View>
  );
};

interface ItemProps {
  readonly text: string;
  readonly onPress: () => void;
  readonly hasMultiple?: boolean;
  readonly showCheck?: boolean;
}

const FloatingMenuItem = ({ text, onPress, hasMultiple = false, showCheck = false }: ItemProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      {...(hasMultiple ? choiceRole(showCheck) : { role: "menuitem" })}
      onPress={onPress}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    >
      {hasMultiple && <CheckMark showCheck={showCheck} />}
      <Text style={layout.text}>{text}</Text>
    </Pressable>
  );
};

/** Takes its room without a check too, so that all rows line up. */
const CheckMark = ({ showCheck }: { readonly showCheck: boolean }) => (
  <View style={layout.check}>{showCheck && <Icon name="check" size={24} />}</View>
);

const layout = StyleSheet.create({
  check: { width: 40, alignItems: "flex-start" },
  text: { flex: 1, fontSize: layoutMetrics.font.size.largeContent },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      position: "absolute",
      top: -10,
      right: 15,
      width: 170,
      zIndex: 1,
      overflow: "hidden",
      borderWidth: 1,
      borderColor: colors.gray100,
      borderRadius: 5,
      backgroundColor: colors.surface,
      ...RAISED,
      boxShadow: "0 2px 4px #00000066",
    },
    item: { flexDirection: "row", alignItems: "center", paddingLeft: 20, paddingTop: 15, paddingBottom: 11 },
    pressed: { backgroundColor: colors.gray100 },
  });
