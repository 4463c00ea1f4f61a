/*
 * Answers an item with a tick and measures how long the tick takes to show. A press starts the
 * measurement and commits the new value; once the item is rendered with that value, the effect
 * reports it and the measurement can end. The button keeps no state of its own and shows what the
 * saved result says.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAppTheme } from "../../../components/theme";
import { useSingleTap } from "../../../components/useSingleTap";
import { FlowMetrics, logLists } from "../../../core/logging";
import { ListItemButton } from "../itemParts/ListItemButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment Checkmark_itemResult on ItemResult {
    id
    resultDouble
  }
`;

export const Checkmark = ({
  itemResult: { id, resultDouble },
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  // Just the number 1 counts as ticked; null and any other number do not.
  const isChecked = resultDouble === 1;
  // Without a dependency list this runs after every render, so the state on display is reported
  // each time.
  useEffect(() => FlowMetrics.end("check_item", { id, isChecked }));

  const change = (next: boolean) => {
    // Ticking item "a" waits for a report with id "a" and isChecked true; reports from other
    // items, or with the old state, do not match.
    const isShown = (shown: { readonly id?: unknown; readonly isChecked?: unknown }) =>
      shown.id === id && shown.isChecked === next;
    // Begun before the commit, so that a render caused by the commit finds the measurement already
    // running.
    FlowMetrics.begin("check_item", isShown, logLists, { cancelStrategy: "TAKE_LATEST" });
    // Removing the tick stores null, not 0, so the item has no number as its answer.
    commit({ resultDouble: next ? 1 : null });
  };
  return (
    <CheckmarkButton
      isChecked={isChecked}
      accessibilityLabel={promptText}
      disabled={isReadOnly}
      isBusy={isSaving}
      onChange={change}
    />
  );
};

interface Props {
  readonly isChecked: boolean;
  readonly onChange: (isChecked: boolean) => void;
  readonly accessibilityLabel: string;
  readonly disabled?: boolean;
  readonly isBusy?: boolean;
}

const CheckmarkButton = ({ isChecked, onChange, accessibilityLabel, disabled, isBusy }: Props) => {
  const { colors } = useAppTheme();
  // Asks for the opposite of what is shown at the moment.
  const toggle = useSingleTap(() => onChange(!isChecked));
  return (
    <View style={styles.container}>
      <ListItemButton
        role="checkbox"
        aria-checked={isChecked}
        aria-busy={isBusy}
        accessibilityLabel={accessibilityLabel}
        leadingIcon={isChecked ? "check-bold" : undefined}
        color={isChecked ? colors.green700 : colors.border}
        outlined={!isChecked}
        disabled={disabled}
        onPress={() => toggle()}
      />
    </View>
  );
};

const styles = StyleSheet.create({ container: { alignItems: "flex-end" } });
