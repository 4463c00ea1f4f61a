/*
 * Shows one item of a list and sends its answers upwards. The type of the item decides which
 * control is drawn and whether it stands beside the prompt or below it. The control reports a
 * change through `commit`, and the row adds the item's id and hands it to `onItemValueChange`.
 * Until a change is stored, `useUnsavedAnswer` tells the row whether to show it as being saved or
 * to offer another try.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Icon, Text, Touchable } from "../../components";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../components/theme";
import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import type { ItemRow_itemResult$key } from "./__generated__/ItemRow_itemResult.graphql";
import type { OnItemValueChange } from "./itemChange";
import { getItemType } from "./itemTypes";
import { getLocalizedText } from "./texts";
import { useUnsavedAnswer } from "./unsavedAnswers";

/**
 * `$languageCodes` is not an argument of the fragment, so each query that spreads it has to
 * declare that variable.
 */
const fragment = graphql`
  fragment ItemRow_itemResult on ItemResult {
    id
    completionTimestamp
    isDisplayed
    resultDouble
    resultText
    systemRecorded
    person {
      firstName
      lastName
    }
    itemTemplate {
      type
      text
      localizedTexts(languageCodes: $languageCodes) {
        localizedText
      }
      isRequired
    }
  }
`;

/**
 * The row is memoised, so a parent should pass the same `onItemValueChange` each time; a new
 * function would make every row render again.
 */
interface Props {
  readonly itemResult: ItemRow_itemResult$key;
  readonly isReadOnly: boolean;
  readonly onItemValueChange: OnItemValueChange;
}

/** One item of a list: what it asks, the control that answers it, and who did. */
export const ItemRow = memo(({ itemResult, isReadOnly, onItemValueChange }: Props) => {
  const item = useFragment(fragment, itemResult);
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const unsaved = useUnsavedAnswer(item.id);
  // Only an explicit false hides the row; null still shows it. The return stands below the hooks,
  // because React needs them to run in the same order on each render.
  if (item.isDisplayed === false) return null;

  const { itemTemplate, completionTimestamp } = item;
  const prompt = getLocalizedText(itemTemplate?.text, itemTemplate?.localizedTexts);
  // `isWide` puts the control under the prompt at full width. A type that doesn't set it gets the
  // control at the side.
  const { control: Control, isWide = false } = getItemType(itemTemplate?.type);
  const isComplete = Boolean(completionTimestamp);
  // The page can end after a text was written and before that was noted.
  const hasFailed = unsaved?.state === "failed" && unsaved.changes.resultText !== (item.resultText ?? "");
  // With "12" stored, a failed "12" raises no alert, while a failed "13" does. A stored null is
  // compared as an empty text, and a failed change without `resultText` always raises it. Trying
  // again sends the same changes once more.
  return (
    <View style={[styles.row, isComplete && styles.complete]}>
      <View style={[styles.body, isWide && styles.wide]}>
        <View style={!isWide && styles.texts}>
          <Text style={[styles.prompt, isComplete && styles.done]}>{prompt}</Text>
          <Text variant="caption" numberOfLines={1} style={[styles.note, !isWide && styles.below]}>
            {isComplete ? getCompletion(item) : itemTemplate?.isRequired === false ? t("Optional") : ""}
          </Text>
        </View>
        <Control
          itemResultId={item.id}
          resultDouble={item.resultDouble}
          resultText={item.resultText}
          prompt={prompt}
          isMultiline={itemTemplate?.type === "FREE_RESPONSE"}
          isReadOnly={isReadOnly}
          isSaving={unsaved !== undefined && unsaved.state !== "failed"}
          commit={(changes) => onItemValueChange(item.id, changes)}
        />
      </View>
      {hasFailed && (
        <View role="alert" style={styles.failure}>
          <Icon name="alert-circle-outline" size={20} color={colors.error} />
          <Text variant="body2" style={styles.failureText}>
            {t("This answer is not saved yet.")}
          </Text>
          <Touchable onPress={() => onItemValueChange(item.id, unsaved.changes)} style={styles.retry}>
            <Text variant="button" style={{ color: colors.error }}>
              {t("Try again")}
            </Text>
          </Touchable>
        </View>
      )}
    </View>
  );
});

/**
 * The part of the fragment that tells who completed the item and when.
 */
interface Completion {
  readonly completionTimestamp?: number | null;
  readonly systemRecorded?: boolean | null;
  readonly person?: { readonly firstName?: string | null; readonly lastName?: string | null } | null;
}

const getCompletion = ({ completionTimestamp, systemRecorded, person }: Completion): string => {
  // The row asks for this only when there is a timestamp, so the 0 just satisfies the type.
  const completed = fromSeconds(completionTimestamp ?? 0);
  // Today's answers show the time alone, such as 9:05am; older ones get the date before it.
  const time = completed.format(completed.isSame(now(), "day") ? "h:mma" : "MMM D, YYYY h:mma");
  // Leaving out missing parts avoids stray spaces: a first name alone gives "Ana". No person, or
  // one without names, falls through to the text for inactive people, and a system value takes
  // precedence over both.
  const name = person && [person.firstName, person.lastName].filter(Boolean).join(" ");
  return `${systemRecorded ? t("System Value") : name || t("Inactive Person")} - ${time}`;
};

/**
 * Beside a control, the note is taken out of the layout so that the prompt stays centred. At 16
 * high and 4 below the edge of `texts`, it reaches 12 into a bottom padding of 14 and so doesn't
 * touch the prompt.
 */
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
    texts: { flex: 1, minWidth: 0, paddingVertical: 14 },
    prompt: { fontSize: 18, lineHeight: 26 },
    done: { color: colors.textMuted },
    // It has its room from the start: a row that grows would move the next ones away from under the finger.
    note: { minHeight: 16, color: colors.textMuted },
    below: { position: "absolute", bottom: -4, left: 0, right: 0 },
    failure: { flexDirection: "row", alignItems: "center", gap: 8 },
    failureText: { flex: 1, color: colors.error },
    retry: { minHeight: layoutMetrics.touchTarget, justifyContent: "center", paddingHorizontal: 12 },
  });
