/*
 * Draws a labelled field that opens a menu of texts and reports the one chosen. The parent owns
 * the choice and hands it back as `value` and `text`, while the field remembers only whether its
 * menu is open. During loading a spinner takes the place of the arrow, yet the menu can already be
 * opened.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { Spinner } from "../../../components/Spinner";

interface Props {
  readonly label: string;
  /** Shown in the field: the choice, or what to do. */
  readonly text: string;
  /**
   * Each text is also the React key of its menu item, so the list must not hold duplicates.
   */
  readonly options: readonly string[];
  /**
   * Null as long as nothing is chosen, which mutes the text in the field. A value that isn't among
   * the options marks none of them.
   */
  readonly value: string | null;
  /** More options may still come. */
  readonly isLoading?: boolean;
  readonly onChange: (value: string) => void;
}

/** Chooses one of several texts. It looks like the text fields beside it. */
export const DropdownField = ({ label, text, options, value, isLoading = false, onChange }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View style={styles.place}>
      <Text variant="subtitle2" aria-hidden>
        {label}
      </Text>
      <ContextMenu
        visible={isOpen}
        onDismiss={() => setIsOpen(false)}
        accessibilityLabel={label}
        contentStyle={styles.menu}
        anchor={
          <Touchable aria-label={`${label}: ${text}`} onPress={() => setIsOpen(true)} style={styles.field}>
            <Text numberOfLines={1} style={[styles.text, value === null && styles.empty]}>
              {text}
            </Text>
            {isLoading ? <Spinner /> : <Icon name="menu-down" />}
          </Touchable>
        }
      >
        {options.map((option) => (
          <ContextMenu.Item
            key={option}
            title={option}
            selected={option === value}
            onPress={() => {
              // The parent hears of a tap on the selected option too, not only of a change.
              onChange(option);
              setIsOpen(false);
            }}
          />
        ))}
      </ContextMenu>
    </View>
  );
};

/**
 * The text takes all the free width, which keeps the icon or spinner at the end of the field.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    place: { alignSelf: "stretch", gap: 8 },
    field: {
      minHeight: layoutMetrics.inputHeight,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingLeft: 16,
      paddingRight: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    menu: { minWidth: 280 },
    text: { flex: 1 },
    empty: { color: colors.textMuted },
  });
