/*
 * Shows the saved number on a button and leaves the typing to the number pad that the parent
 * passes in as `openNumberPad`. Nothing is committed here.
 */
import { StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { ListItemButton } from "../itemParts/ListItemButton";
import type { ItemControlProps } from "./types";

graphql`
  fragment NumberType_itemResult on ItemResult {
    id
    resultDouble
  }
`;

/** Answers with a number without a unit, typed on the number pad. */
export const NumberType = ({
  itemResult: { id, resultDouble },
  promptText,
  isReadOnly,
  isSaving,
  openNumberPad,
}: ItemControlProps) => {
  const { ifAuthedPersonDo } = useAuth();
  const { colors } = useAppTheme();
  // Only a missing value leaves the label undefined: a saved 0 is an answer and reads "0".
  const label = resultDouble == null ? undefined : String(resultDouble);
  // The outline is dropped only for a value in a read-only list. A press goes through
  // `ifAuthedPersonDo` with the item's id, and does nothing if no pad was passed.
  return (
    <ListItemButton
      leadingIcon="calculator"
      label={label}
      accessibilityLabel={`${promptText} ${label ?? t("Number type button")}`}
      aria-busy={isSaving}
      color={colors.primary}
      outlined={label === undefined || !isReadOnly}
      disabled={isReadOnly}
      onPress={() => openNumberPad && ifAuthedPersonDo(openNumberPad, id)}
      style={styles.end}
    />
  );
};

const styles = StyleSheet.create({ end: { alignSelf: "flex-end" } });
