import { useEffect, useRef, useState } from "react";
import { Keyboard, StyleSheet, TextInput, type TextInputInstance, View } from "react-native";
import { t } from "../../core/translator";
import { SEARCH_BAR_HEIGHT } from "../barMetrics";
import { IconButton } from "../IconButton";
import { type AppTheme, typography, useDynamicStyleSheet } from "../theme";
import { BackButton } from "./BackButton";

interface Props {
  /** Without it the field keeps its own text. */
  readonly value?: string;
  readonly onChange: (text: string) => void;
  readonly close: () => void;
  /** The arrow leaves the screen, not the search. */
  readonly backOnSearch?: boolean;
  readonly onBackButtonPressed?: () => void;
}

/** The open search field of an app bar. */
export const SearchBar = ({ value, onChange, close, backOnSearch = false, onBackButtonPressed }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const input = useRef<TextInputInstance>(null);
  const [ownText, setOwnText] = useState("");
  const text = value ?? ownText;
  // Who opened the search wants to type.
  useEffect(() => input.current?.focus(), []);

  const change = (next: string) => {
    setOwnText(next);
    onChange(next);
  };
  const clear = () => {
    // Focusing a field that has the focus does not bring a hidden keyboard up again.
    if (!Keyboard.isVisible()) input.current?.blur();
    input.current?.focus();
    change("");
  };

  return (
    <View style={styles.bar}>
      <BackButton
        color={styles.input.color}
        onPress={() => {
          if (backOnSearch) return onBackButtonPressed?.();
          clear();
          close();
        }}
      />
      <TextInput
        ref={input}
        aria-label={t("Search")}
        placeholder={t("Search...")}
        placeholderTextColor={styles.input.color}
        value={text}
        onChangeText={change}
        style={styles.input}
      />
      {text !== "" && (
        <IconButton
          iconName="close-circle-outline"
          color={styles.input.color}
          accessibilityLabel={t("Clear search")}
          onPress={clear}
        />
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      flex: 1,
      height: SEARCH_BAR_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      borderRadius: 5,
      backgroundColor: colors.gray100,
    },
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      height: "100%",
      marginLeft: 10,
      // The whole bar is the field.
      outlineWidth: 0,
      color: colors.textMuted,
    },
  });
