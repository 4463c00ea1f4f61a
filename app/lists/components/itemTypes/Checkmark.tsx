import { graphql } from "react-relay";
import { useAppTheme } from "../../../components/theme";
import { ListItemButton } from "./ListItemButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment Checkmark_itemResult on ItemResult {
    resultDouble
  }
`;

export const Checkmark = ({ itemResult, promptText, isReadOnly, isSaving, commit }: ItemControlProps) => {
  const { colors } = useAppTheme();
  const isChecked = itemResult.resultDouble === 1;
  return (
    <ListItemButton
      kind="checkbox"
      leadingIcon="check-bold"
      accessibilityLabel={promptText}
      color={colors.green700}
      isChecked={isChecked}
      isBusy={isSaving}
      disabled={isReadOnly}
      onPress={() => commit({ resultDouble: isChecked ? null : 1 })}
    />
  );
};
