import { type ReactElement, useEffect, useRef, useState } from "react";
import { StyleSheet, TextInput, type TextInputInstance, View } from "react-native";
import { FOCUS_RING_INSIDE, Icon, IconButton, Text, Touchable } from "../../../components";
import {
  type AppTheme,
  layoutMetrics,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components/theme";
import { t } from "../../../core/translator";
import { createListItemTypeConfig } from "../../../listEngine/itemTypeConfig";
import type { DraftItem } from "./listDraft";

interface Props {
  readonly item: DraftItem;
  readonly name: string;
  readonly isWrong: boolean;
  /** Each new object moves the focus to this row. */
  readonly wanted: object | null;
  /** Shown in place of the item's type. */
  readonly handle: ReactElement | null;
  readonly onChangeText: (text: string) => void;
  /** Called by the Enter key. */
  readonly onSubmit?: () => void;
  readonly onChooseType: () => void;
  readonly onDelete?: () => void;
}

export const ItemRow = ({
  item,
  name,
  isWrong,
  wanted,
  handle,
  onChangeText,
  onSubmit,
  onChooseType,
  onDelete,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const field = useRef<TextInputInstance>(null);
  const [isNew] = useState(item.promptText === "");
  useEffect(() => {
    if (isNew) field.current?.focus();
  }, [isNew]);
  useEffect(() => {
    if (wanted) field.current?.focus();
  }, [wanted]);
  const { displayText, iconText } = createListItemTypeConfig[item.type];
  return (
    <View style={styles.row}>
      {handle}
      <TextInput
        ref={field}
        aria-label={name}
        aria-invalid={isWrong}
        placeholder={name}
        placeholderTextColor={colors.placeholder}
        value={item.promptText}
        onChangeText={onChangeText}
        submitBehavior={onSubmit ? "submit" : "blurAndSubmit"}
        onSubmitEditing={onSubmit}
        style={[styles.input, isWrong && styles.wrong]}
      />
      {!handle && (
        <Touchable
          aria-label={t("Type of %{name}: %{type}", { name, type: displayText })}
          onPress={onChooseType}
          style={styles.type}
        >
          <Icon name={iconText} color={colors.primary} />
          <Text variant="caption" numberOfLines={2} style={styles.typeName}>
            {displayText}
          </Text>
        </Touchable>
      )}
      <IconButton
        iconName="trash-can-outline"
        color={colors.textMuted}
        accessibilityLabel={t("Delete %{name}", { name })}
        disabled={!onDelete}
        onPress={onDelete}
      />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      height: 75,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      marginBottom: 8,
      paddingLeft: 8,
      borderWidth: 1,
      borderColor: colors.primary,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    input: {
      ...typography.body1,
      flex: 1,
      minWidth: 0,
      height: layoutMetrics.inputHeight,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      color: colors.text,
      ...FOCUS_RING_INSIDE,
    },
    wrong: { borderColor: colors.error },
    type: { width: 88, minHeight: layoutMetrics.mainTarget, alignItems: "center", justifyContent: "center" },
    typeName: { color: colors.primary, textAlign: "center" },
  });
