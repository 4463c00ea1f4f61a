import { StyleSheet, View } from "react-native";
import { Button, Icon, Text } from "../../../components";
import { copy } from "../../../components/ClipboardWrapper";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { getTyped } from "../../saving/getTyped";
import type { CommitChange, ItemChanges } from "../../saving/types";
import { useUnsavedAnswer } from "../../saving/unsavedAnswers";
import type { ItemResultRecord } from "../records/itemResultRecord";

interface Props {
  readonly itemResult: ItemResultRecord;
  /** Absent where the list takes no more answers. */
  readonly onRetry?: CommitChange;
}

/**
 * Says that an answer could not be saved, and offers another try. In a list that takes no more answers, the text can be
 * copied instead.
 */
export const UnsavedAnswerNotice = ({ itemResult, onRetry }: Props) => {
  const { colors } = useAppTheme();
  const unsaved = useUnsavedAnswer(itemResult.id);
  if (!unsaved || checkIsSaved(itemResult, unsaved.changes)) return null;
  const { changes, options } = unsaved;
  // A text field still shows the unsaved text. The button of a number shows the saved one, so the unsaved number stands
  // here.
  const isInField = onRetry !== undefined && changes.resultText !== undefined;
  const typed = isInField ? undefined : getTyped(itemResult, changes);
  return (
    <View role="alert" style={styles.notice}>
      <Icon name="alert-circle-outline" size={layoutMetrics.icon.sm} color={colors.error} />
      <View style={styles.text}>
        <Text variant="body2" style={{ color: colors.error }}>
          {onRetry ? t("This answer is not saved yet.") : t("This answer was not saved.")}
        </Text>
        {typed && <Text selectable>{typed}</Text>}
      </View>
      {onRetry && (
        <Button asLink type="red" onPress={() => onRetry(changes, options)}>
          {t("Try again")}
        </Button>
      )}
      {typed && !onRetry && (
        <Button asLink onPress={() => void copy(typed)}>
          {t("Copy")}
        </Button>
      )}
    </View>
  );
};

/** Compares with the saved answer: the page may have ended after the answer was written and before that was noted. */
export const checkIsSaved = (
  { resultText, resultItemOptions, resultAssets, completionTimestamp }: ItemResultRecord,
  changes: ItemChanges,
): boolean => {
  if (changes.resultText !== undefined) return changes.resultText === (resultText ?? "");
  // Photos get their ids only when they are written, so the time of the answer is compared.
  if (changes.photos) return changes.completionTimestamp === completionTimestamp;
  const saved = [...(resultItemOptions ?? []), ...(resultAssets ?? [])].map(({ id }) => id);
  return changes.resultIds?.length === saved.length && changes.resultIds.every((id) => saved.includes(id));
};

const styles = StyleSheet.create({
  notice: { flexDirection: "row", alignItems: "center", gap: 8 },
  text: { flex: 1, paddingVertical: 8 },
});
