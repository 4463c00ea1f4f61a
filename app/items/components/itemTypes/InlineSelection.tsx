import { StyleSheet, View } from "react-native";
import { useAuth } from "../../../auth/components/AuthProvider";
import { MultiSelectItem } from "../../../components/MultiSelect";
import { RadioButtons } from "../../../components/RadioButtons";
import { formatColor, getForegroundColor, layoutMetrics, useAppTheme } from "../../../components/theme";
import { useStable } from "../../../components/useStable";
import type { CommitChange } from "../../saving/types";
import { getUnsavedAnswer, giveUpAnswer, keepAnswer, useUnsavedAnswer } from "../../saving/unsavedAnswers";
import { useItemAuditing } from "../../saving/useItemAuditing";
import type { ItemResultRecord } from "../records/itemResultRecord";
import { getOptionIcon, getSingleSelectOptions, type ItemOption } from "./itemOptions";

interface Props {
  readonly itemResult: Pick<ItemResultRecord, "id" | "person">;
  readonly itemOptions: readonly ItemOption[];
  /** Ids of the options in the saved answer. */
  readonly selected: readonly string[];
  readonly accessibilityLabel: string;
  readonly "aria-busy"?: boolean;
  readonly isReadOnly: boolean;
  readonly commit: CommitChange;
}

/** The options of an item, one below the other in the item's row. */
export const InlineSelection = ({ isMultiResult, ...rest }: Props & { readonly isMultiResult: boolean }) =>
  isMultiResult ? <InlineMultipleSelection {...rest} /> : <InlineSingleSelection {...rest} />;

const InlineSingleSelection = ({
  itemOptions,
  selected,
  accessibilityLabel,
  isReadOnly,
  commit,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <View aria-busy={rest["aria-busy"]} style={styles.list}>
      <RadioButtons
        accessibilityLabel={accessibilityLabel}
        data={getSingleSelectOptions(itemOptions)}
        value={selected[0]}
        disabled={isReadOnly}
        // Not greyed out like other disabled controls: people still read the answer.
        labelColorStyle={isReadOnly && { color: colors.textMuted }}
        onValueChange={(resultId) => commit({ resultId })}
      />
    </View>
  );
};

/** Milliseconds after the last tap until the choice is saved. */
const PAUSE = 1000;
const MOST_LINES = 10;

/** Choices are collected in `unsavedAnswers`, so that none is lost when an earlier one is saved meanwhile. */
const InlineMultipleSelection = ({
  itemResult,
  itemOptions,
  selected: saved,
  accessibilityLabel,
  isReadOnly,
  commit,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const { ensureLoginAsync } = useAuth();
  const checkAudit = useItemAuditing();
  const unsaved = useUnsavedAnswer(itemResult.id)?.changes.resultIds;
  const selected = unsaved ?? saved;

  // Goes on from what is chosen after the questions, since a colleague may have changed it meanwhile.
  const change = useStable((id: string, auditComment: string | null) => {
    const current = getUnsavedAnswer(itemResult.id)?.changes.resultIds ?? saved;
    const resultIds = current.includes(id) ? current.filter((other) => other !== id) : [...current, id];
    const changes = { resultIds, auditComment };
    const save = () => commit(changes, { onAuditCancelled: () => giveUpAnswer(itemResult.id) });
    keepAnswer(itemResult.id, changes, save, PAUSE);
  });
  const toggle = async (id: string) => {
    if (!(await ensureLoginAsync())) return;
    const { allowAction, auditComment } = await checkAudit(itemResult);
    if (allowAction) change(id, auditComment);
  };
  return (
    <View role="group" aria-label={accessibilityLabel} aria-busy={rest["aria-busy"]} style={styles.list}>
      {itemOptions.map((option) => {
        const isSelected = selected.includes(option.id);
        const background = isSelected ? formatColor(option.color) : undefined;
        const color = background && getForegroundColor(background);
        const readOnlyColor = isSelected ? colors.text : colors.textMuted;
        const icon = getOptionIcon(option);
        return (
          <MultiSelectItem
            key={option.id}
            // Shown as the company wrote it, in whatever language people read.
            label={option.value ?? ""}
            maxNumberOfLines={MOST_LINES}
            icon={icon && { name: icon, color }}
            isSelected={isSelected}
            isDisabled={isReadOnly}
            checkboxColor={color}
            componentStyles={{
              container: [styles.option, { backgroundColor: background }],
              title: color ? { color } : isReadOnly && { color: readOnlyColor },
            }}
            onPress={() => void toggle(option.id)}
          />
        );
      })}
    </View>
  );
};

const styles = StyleSheet.create({
  list: { alignSelf: "stretch" },
  option: { borderRadius: layoutMetrics.borderRadius.sm },
});
