/*
 * Displays a calculated result on a button that is disabled for answering but still gets a press
 * handler, which opens the formula in a modal. The text comes from `resultText` or `resultDouble`,
 * depending on the template's output format. Nothing here calculates or saves a value.
 */
import { StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { fromSeconds } from "../../../core/time";
import { FormulaOutputFormat } from "../../../database/entities/itemTemplates";
import { ListItemButton } from "../itemParts/ListItemButton";
import { FormulaModal } from "./FormulaModal";
import type { ItemControlProps } from "./types";

graphql`
  fragment Formula_itemResult on ItemResult {
    resultDouble
    resultText
    itemTemplate {
      parentId
      text
      resultFormula
      formulaOutputFormat
    }
  }
`;

const DATE_DISPLAY_FORMAT = "MMM D, YYYY h:mm a";

const getDisplayValue = (
  format: string | null | undefined,
  resultDouble: number | null | undefined,
  resultText: string | null | undefined,
): string => {
  // The text format looks at `resultText` alone, even if a number is there too.
  if (format === FormulaOutputFormat.Text) return resultText ?? "";
  if (resultDouble == null) return "";
  // Zero skips the conversion to a date and is shown as "0". In the other number formats 12.5
  // becomes "12.5".
  return format === FormulaOutputFormat.Date && resultDouble !== 0
    ? fromSeconds(resultDouble).format(DATE_DISPLAY_FORMAT)
    : String(resultDouble);
};

/** Shows a value that is calculated from other answers of the list, and its formula. */
export const Formula = ({ itemResult, itemTemplate, promptText, getItemResults }: ItemControlProps) => {
  const { showPortal } = usePromisePortal();
  const { formulaOutputFormat, resultFormula } = itemTemplate;
  const value = getDisplayValue(formulaOutputFormat, itemResult.resultDouble, itemResult.resultText);
  // `getItemResults` is called at the press and not on each render; without it the modal gets an
  // empty list.
  return (
    <ListItemButton
      leadingIcon="equal"
      label={value}
      accessibilityLabel={`${promptText} ${value}`}
      disabled
      forceOnPress
      onPress={() =>
        showPortal(FormulaModal, { formula: resultFormula ?? "", itemResults: getItemResults?.() ?? [] })
      }
      style={styles.end}
    />
  );
};

const styles = StyleSheet.create({ end: { alignSelf: "flex-end" } });
