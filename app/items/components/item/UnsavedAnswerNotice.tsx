import { StyleSheet, View } from "react-native";
import { Button, Icon, Text } from "../../../components";
import { copy } from "../../../components/ClipboardWrapper";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import type { CommitChange, ItemChanges } from "../../saving/types";
import { useUnsavedAnswer } from "../../saving/unsavedAnswers";
import type { ItemResultRecord } from "../records/itemResultRecord";

interface Props {
  readonly itemResult: ItemResultRecord;
  /** Absent where the list takes no more answers. */
  readonly onRetry?: CommitChange;
}

/** An answer that was not written, and the way to try again. Where there is none, what was typed can be taken along. */
export const UnsavedAnswerNotice = ({ itemResult, onRetry }: Props) => {
  const { colors } = useAppTheme();
  const unsaved = useUnsavedAnswer(itemResult.id);
  if (!unsaved || checkIsSaved(itemResult, unsaved.changes)) return null;
  const { changes, options } = unsaved;
  // A field goes on showing its text. The button of a number has only the saved one.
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

/** The text of a signature is its strokes, which tell nobody anything. */
const getTyped = (
  { itemTemplate }: ItemResultRecord,
  { resultText, resultDouble }: ItemChanges,
): string | null | undefined => {
  const type = itemTemplate?.type;
  if (type === "SIGNATURE") return undefined;
  return type === "NUMBER" || type === "MEASUREMENT" ? resultDouble?.toString() : resultText;
};

/** The page can end after an answer was written and before that was noted. */
export const checkIsSaved = (
  { resultText, resultItemOptions, resultAssets, completionTimestamp }: ItemResultRecord,
  changes: ItemChanges,
): boolean => {
  if (changes.resultText !== undefined) return changes.resultText === (resultText ?? "");
  // Photos get their names when they are written. The time of their answer comes with them.
  if (changes.photos) return changes.completionTimestamp === completionTimestamp;
  const saved = [...(resultItemOptions ?? []), ...(resultAssets ?? [])].map(({ id }) => id);
  return changes.resultIds?.length === saved.length && changes.resultIds.every((id) => saved.includes(id));
};

const styles = StyleSheet.create({
  notice: { flexDirection: "row", alignItems: "center", gap: 8 },
  text: { flex: 1, paddingVertical: 8 },
});
