import { useRef } from "react";
import { TextInput, type TextInputInstance } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import {
  type AppTheme,
  layoutMetrics,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components/theme";
import { t } from "../../../core/translator";
import { forgetAnswer, keepTyped, saveTyped, useUnsavedAnswer } from "../../saving/unsavedAnswers";
import type { ItemControlProps } from "./types";

graphql`
  fragment OpenEnded_itemResult on ItemResult {
    id
    resultText
    itemTemplate {
      type
    }
  }
`;

const LONGEST_SHORT_ENTRY = 75;

/** A text is saved after a short pause and when the field is left. Until then it shows what was typed. */
export const OpenEnded = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const { id: itemResultId, resultText } = itemResult;
  const isMultiline = itemTemplate.type === "FREE_RESPONSE";
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const { isAuthed, ensureLoginAsync } = useAuth();
  const field = useRef<TextInputInstance>(null);
  const saved = resultText ?? "";
  const shown = useUnsavedAnswer(itemResultId)?.changes.resultText ?? saved;
  return (
    <TextInput
      ref={field}
      aria-label={promptText}
      aria-busy={isSaving}
      value={shown}
      readOnly={isReadOnly || !isAuthed}
      multiline={isMultiline}
      maxLength={isMultiline ? undefined : LONGEST_SHORT_ENTRY}
      autoCorrect={false}
      placeholder={isMultiline ? t("Free Response...") : t("Short Answer...")}
      placeholderTextColor={colors.placeholder}
      onFocus={() => {
        if (isReadOnly || isAuthed) return;
        field.current?.blur();
        void ensureLoginAsync();
      }}
      onChangeText={(text) =>
        text === saved
          ? forgetAnswer(itemResultId)
          : keepTyped(itemResultId, text, () => commit({ resultText: text }))
      }
      onBlur={() => saveTyped(itemResultId)}
      style={[styles.field, isMultiline && styles.multiline, isReadOnly && styles.readOnly]}
    />
  );
};

const sheet = ({ colors }: AppTheme) =>
  ({
    field: {
      ...typography.body1,
      minHeight: layoutMetrics.mainTarget,
      alignSelf: "stretch",
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
      color: colors.text,
      outlineOffset: -2,
    },
    multiline: { minHeight: 96, textAlignVertical: "top" },
    readOnly: { backgroundColor: colors.gray100 },
  }) as const;
