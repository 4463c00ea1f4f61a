import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { ListItemButton } from "./ListItemButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment YesNo_itemResult on ItemResult {
    resultDouble
  }
`;

const yesNoEnum = { yes: 1, no: 0 } as const;

/** A second press on the answer takes it back. */
export const YesNo = ({ itemResult, promptText, isReadOnly, isSaving, commit }: ItemControlProps) => {
  const { resultDouble } = itemResult;
  const { colors } = useAppTheme();
  return (
    <View role="radiogroup" aria-label={promptText} aria-busy={isSaving} style={styles.group}>
      {[
        { label: t("Yes"), value: yesNoEnum.yes },
        { label: t("No"), value: yesNoEnum.no },
      ].map(({ label, value }) => (
        <ListItemButton
          key={value}
          kind="radio"
          label={label}
          color={colors.blue600}
          isChecked={resultDouble === value}
          isBusy={false}
          disabled={isReadOnly}
          onPress={() => commit({ resultDouble: resultDouble === value ? null : value })}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({ group: { flexDirection: "row", gap: 8 } });
