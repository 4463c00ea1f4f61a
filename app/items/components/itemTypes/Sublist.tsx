/*
 * Shows the progress of a list that stands inside an item, with its score and the number of the
 * attempt. The button opens that list through onPress. It is filled only when the item is read
 * only and completed, and outlined otherwise.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { Text } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { getOrdinalNumber } from "../../../core/text/ordinals";
import { t } from "../../../core/translator";
import { ListItemButton } from "../itemParts/ListItemButton";
import { Score } from "../Score";
import type { ItemControlProps } from "./types";

// The spread is unmasked, so its fields are part of subList and reach Score together with it.
graphql`
  fragment Sublist_itemResult on ItemResult {
    completionTimestamp
    subList {
      id
      onTimeCount
      lateCount
      incompleteCount
      score
      maxPossibleScore
      versions {
        id
      }
      ...ItemResult_listInstance @relay(mask: false)
    }
  }
`;

/** Opens a list inside the list, and shows how far it has come. */
export const Sublist = ({ itemResult, promptText, isReadOnly, onPress }: ItemControlProps) => {
  const { colors } = useAppTheme();
  const { subList, completionTimestamp } = itemResult;
  // Earlier answers have none.
  if (subList === undefined) return null;
  // Null is told apart from undefined: here the list was asked for and not found, which is shown
  // as an error.
  if (!subList) return <Text style={{ color: colors.error }}>{t("Error")}</Text>;
  // Late items count as done. With 3 on time, 1 late and 2 incomplete the label reads 4 / 6.
  const done = (subList.onTimeCount ?? 0) + (subList.lateCount ?? 0);
  const label = `${done} / ${done + (subList.incompleteCount ?? 0)}`;
  // A single version is no repetition, so the attempt is named from the second one on.
  const attempts = subList.versions?.length ?? 0;
  return (
    <View style={styles.column}>
      <ListItemButton
        label={label}
        accessibilityLabel={`${promptText} ${label}`}
        trailingIcon="arrow-right"
        outlined={!(isReadOnly && completionTimestamp)}
        disabled={isReadOnly}
        forceOnPress
        onPress={onPress}
        style={styles.end}
      />
      <Score listInstance={subList} />
      {attempts > 1 && (
        <Text variant="body2">{t("%{ordinal} attempt", { ordinal: getOrdinalNumber(attempts) })}</Text>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  column: { alignItems: "flex-end", gap: 4 },
  end: { alignSelf: "flex-end" },
});
