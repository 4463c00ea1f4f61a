/*
 * Opens a modal with an equals sign and the formula in readable form. The formula is cut at its
 * braces, each piece is looked up among the item results, and the pieces are joined again without
 * the braces.
 */
import { ScrollView, StyleSheet } from "react-native";
import { Button, type PopupProps, Text } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";
import { getTexts } from "../../../listEngine/kit/texts";
import type { ItemResultRecord } from "../records/itemResultRecord";

/** The item that stands at a place in the formula. */
const findItemResult = (itemResults: readonly ItemResultRecord[], placeholder: string) =>
  itemResults.find(({ itemTemplate }) => itemTemplate?.parentId && itemTemplate.parentId === placeholder);

/** The formula with the questions of its items in place of their ids. */
const buildFormulaDisplayText = (formula: string, itemResults: readonly ItemResultRecord[]): string =>
  formula
    .split(/[{}]/)
    .map((piece) => {
      // "{12} * 2" is cut into "", "12" and " * 2". If "12" is the `parentId` of an item's
      // template, its question takes that place, and a piece without a match stays as it is.
      const template = findItemResult(itemResults, piece)?.itemTemplate;
      return template ? getTexts(template.text, template.localizedTexts).primary : piece;
    })
    .join("");

interface Props extends PopupProps {
  readonly formula: string;
  /**
   * Where several results have the same `parentId`, the first one gives the question.
   */
  readonly itemResults: readonly ItemResultRecord[];
}

export const FormulaModal = ({ formula, itemResults, open, cancel }: Props) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header title={t("Formula")} />
    <ScrollView style={styles.area} contentContainerStyle={styles.row}>
      <Text>=</Text>
      <Text style={styles.formula}>{buildFormulaDisplayText(formula, itemResults)}</Text>
    </ScrollView>
    <Modal.Footer>
      <Button onPress={cancel}>{t("Close")}</Button>
    </Modal.Footer>
  </Modal>
);

const styles = StyleSheet.create({
  area: { maxHeight: 350, flexGrow: 0 },
  row: { flexDirection: "row", gap: 8, paddingHorizontal: 24, paddingVertical: 16 },
  formula: { flex: 1 },
});
