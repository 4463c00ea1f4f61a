import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAppTheme } from "../../../components/theme";
import { ListItemButton } from "./ListItemButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment Checkmark_itemResult on ItemResult {
    id
    resultDouble
  }
`;

export const Checkmark = memo(
  ({ itemResult, promptText, isReadOnly, isSaving, commit }: ItemControlProps) => (
    <CheckmarkButton
      isChecked={itemResult.resultDouble === 1}
      accessibilityLabel={promptText}
      disabled={isReadOnly}
      isBusy={isSaving}
      onChange={(isChecked) => commit({ resultDouble: isChecked ? 1 : null })}
    />
  ),
);

interface Props {
  readonly isChecked: boolean;
  readonly onChange: (isChecked: boolean) => void;
  readonly accessibilityLabel: string;
  readonly disabled?: boolean;
  readonly isBusy?: boolean;
}

export const CheckmarkButton = ({ isChecked, onChange, accessibilityLabel, disabled, isBusy }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.container}>
      <ListItemButton
        role="checkbox"
        aria-checked={isChecked}
        aria-busy={isBusy}
        accessibilityLabel={accessibilityLabel}
        leadingIcon="check-bold"
        color={isChecked ? colors.green700 : colors.border}
        outlined={!isChecked}
        disabled={disabled}
        onPress={() => onChange(!isChecked)}
      />
    </View>
  );
};

const styles = StyleSheet.create({ container: { alignItems: "flex-end" } });
