import { useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, TextInput, type TextInputInstance, View } from "react-native";
import { t } from "../core/translator";
import { Icon } from "./icon/Icon";
import { IconButton } from "./IconButton";
import { RAISED, type AppTheme, layoutMetrics, typography, useAppTheme, useDynamicStyleSheet } from "./theme";

interface Props {
  /** The text of the field. Without it the field keeps its own. */
  readonly value?: string;
  readonly onChangeText?: (text: string) => void;
  /** Gives the field the focus when it appears. */
  readonly takesFocus?: boolean;
  readonly placeholder?: string;
  /** Empties the field and takes it away. Without it the button only empties. */
  readonly onClose?: () => void;
  /** Called by the Escape key. */
  readonly onEscape?: () => void;
}

export const SearchInput = ({
  value,
  onChangeText,
  takesFocus = false,
  placeholder = t("Search"),
  onClose,
  onEscape,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const field = useRef<TextInputInstance>(null);
  useLayoutEffect(() => {
    if (takesFocus) field.current?.focus();
  }, [takesFocus]);
  const [ownText, setOwnText] = useState("");
  const [isFocused, setIsFocused] = useState(false);
  const text = value ?? ownText;
  const change = (next: string) => {
    setOwnText(next);
    onChangeText?.(next);
  };
  return (
    <View style={[styles.field, isFocused && styles.focused]}>
      <Icon name="magnify" color={colors.textMuted} />
      <TextInput
        ref={field}
        role="searchbox"
        aria-label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={colors.placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        value={text}
        onChangeText={change}
        onKeyPress={({ nativeEvent }) => {
          if (nativeEvent.key === "Escape") onEscape?.();
        }}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        style={styles.input}
      />
      {(onClose || text !== "") && (
        <IconButton
          iconName="close"
          size={layoutMetrics.icon.sm}
          color={colors.textMuted}
          accessibilityLabel={onClose ? t("Close search") : t("Clear search")}
          onPress={() => {
            if (text !== "") change("");
            if (onClose) onClose();
            else field.current?.focus();
          }}
        />
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    field: {
      flex: 1,
      minWidth: 0,
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      paddingLeft: 12,
      borderRadius: layoutMetrics.touchTarget,
      backgroundColor: colors.gray100,
      ...RAISED,
    },
    focused: { boxShadow: `inset 0 0 0 2px ${colors.primary}` },
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      alignSelf: "stretch",
      paddingHorizontal: 8,
      // The field shows the focus.
      outlineWidth: 0,
      color: colors.text,
    },
  });
