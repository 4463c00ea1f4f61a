import { createElement, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, Text, Touchable } from "../../../components";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import type { CommitChange } from "../../saving/types";
import { useUnsavedAnswer } from "../../saving/unsavedAnswers";
import { getItemTypeComponent } from "../itemTypes";
import type { ItemControlProps } from "../itemTypes/types";
import { AssignmentCompletionBar } from "./AssignmentCompletionBar";
import { FileWidget } from "./FileWidget";
import { SensorMeasurementInfo } from "./SensorMeasurementInfo";

interface Props extends Omit<ItemControlProps, "commit" | "isSaving" | "hasPendingCorrectiveAction"> {
  readonly itemType: string | null | undefined;
  readonly onResultChanged?: CommitChange;
  readonly hasPendingCorrectiveAction?: boolean;
  readonly pastDue?: boolean;
  readonly goToItemAudit?: (itemResultId: string) => void;
  /** What else can be done with the item. */
  readonly menu?: ReactNode;
  /** Stands below the control. */
  readonly children?: ReactNode;
}

const ignore: CommitChange = () => {};

/** One item: what it asks, the control that answers it, and who did. Wherever items are shown. */
export const ItemResult = ({
  itemResult,
  itemType,
  onResultChanged = ignore,
  hasPendingCorrectiveAction = false,
  pastDue = false,
  goToItemAudit,
  menu,
  children,
  ...control
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const unsaved = useUnsavedAnswer(itemResult.id);
  const isNarrow = NARROW.has(itemType ?? "");
  const isComplete = Boolean(itemResult.completionTimestamp);
  // The page can end after a text was written and before that was noted.
  const hasFailed =
    unsaved?.state === "failed" && unsaved.changes.resultText !== (itemResult.resultText ?? "");
  return (
    <View style={[styles.row, isComplete && styles.complete]}>
      <View style={[styles.body, !isNarrow && styles.wide]}>
        <View style={isNarrow && styles.texts}>
          <Text style={[styles.prompt, isComplete && styles.done]}>{control.promptText}</Text>
          {itemResult.itemTemplate?.isRequired === false && !isComplete && (
            <Text variant="caption" style={styles.note}>
              {t("Optional")}
            </Text>
          )}
        </View>
        <FileWidget file={itemResult.itemTemplate?.companyFile} />
        {createElement(getItemTypeComponent(itemType), {
          ...control,
          itemResult,
          hasPendingCorrectiveAction,
          isSaving: unsaved !== undefined && unsaved.state !== "failed",
          commit: onResultChanged,
        })}
        {menu}
      </View>
      <SensorMeasurementInfo itemResult={itemResult} />
      {children}
      <AssignmentCompletionBar itemResult={itemResult} pastDue={pastDue} goToItemAudit={goToItemAudit} />
      {hasFailed && (
        <View role="alert" style={styles.failure}>
          <Icon name="alert-circle-outline" size={20} color={colors.error} />
          <Text variant="body2" style={styles.failureText}>
            {t("This answer is not saved yet.")}
          </Text>
          <Touchable onPress={() => onResultChanged(unsaved.changes, unsaved.options)} style={styles.retry}>
            <Text variant="button" style={{ color: colors.error }}>
              {t("Try again")}
            </Text>
          </Touchable>
        </View>
      )}
    </View>
  );
};

/** Controls that stand beside the prompt. The others have the whole width below it. */
const NARROW: ReadonlySet<string> = new Set(["CHECKMARK", "YES_NO"]);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 80,
      justifyContent: "center",
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.surface,
    },
    complete: { backgroundColor: colors.gray50 },
    body: { flexDirection: "row", alignItems: "center", gap: 16 },
    wide: { flexDirection: "column", alignItems: "stretch", gap: 4 },
    texts: { flex: 1, minWidth: 0 },
    prompt: { fontSize: 18, lineHeight: 26 },
    done: { color: colors.textMuted },
    note: { color: colors.textMuted },
    failure: { flexDirection: "row", alignItems: "center", gap: 8 },
    failureText: { flex: 1, color: colors.error },
    retry: { minHeight: layoutMetrics.touchTarget, justifyContent: "center", paddingHorizontal: 12 },
  });
