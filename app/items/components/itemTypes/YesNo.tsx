/*
 * Offers yes and no as two buttons, next to the flags of the answer. A read-only item that has an
 * answer shows just that answer, while one without still shows both buttons, disabled. A press
 * commits the number of the button, or null if it was already selected.
 */
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { Flags } from "../itemParts/Flags";
import { ListItemButton } from "../itemParts/ListItemButton";
import { ListItemButtonGroup } from "../itemParts/ListItemButtonGroup";
import type { ItemControlProps } from "./types";

graphql`
  fragment YesNo_itemResult on ItemResult {
    resultDouble
    itemResultHasItemFlags {
      id
      itemFlag {
        id
        symbol
        color
      }
    }
  }
`;

/**
 * No is stored as 0, which is falsy. An answer must therefore be compared with null, as below, or
 * each no would pass for a missing answer.
 */
const yesNoEnum = { yes: 1, no: 0 } as const;

/** Answers with yes or no. A second press clears the answer. */
export const YesNo = ({ itemResult, promptText, isReadOnly, isSaving, commit }: ItemControlProps) => {
  // With 1 selected, a press on yes commits null and a press on no commits 0.
  const { resultDouble: selected, itemResultHasItemFlags } = itemResult;
  return (
    <View style={styles.row}>
      <Flags flagsToDisplay={itemResultHasItemFlags} />
      {isReadOnly && selected != null ? (
        <ListItemButton
          disabled
          textUppercase
          accessibilityLabel={`${promptText} ${selected === yesNoEnum.yes ? t("Yes") : t("No")}`}
          label={selected === yesNoEnum.yes ? t("Yes") : t("No")}
        />
      ) : (
        <ListItemButtonGroup
          accessibilityLabel={promptText}
          aria-busy={isSaving}
          options={[
            { label: t("Yes"), value: yesNoEnum.yes },
            { label: t("No"), value: yesNoEnum.no },
          ]}
          selected={selected}
          disabled={isReadOnly}
          textUppercase
          onPress={(value) => commit({ resultDouble: value === selected ? null : value })}
          buttonWidth={68}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "flex-end", gap: 12 },
});
