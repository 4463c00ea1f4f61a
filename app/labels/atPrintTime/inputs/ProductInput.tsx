/*
 * Shows the product that the labels share and opens the selection of another one. The name comes
 * from the store, while the selection and the editing of product facts are switched through the
 * AtPrintTimeProvider. The pencil beside the chip toggles that editing.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { IconButton } from "../../../components";
import { t } from "../../../core/translator";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import {
  selectActiveInputId,
  selectConfig,
  selectLabels,
  selectNamesOf,
  selectSharedProduct,
  setActiveInputId,
} from "../state/atPrintTime";
import { StaticInputItem } from "../state/inputs";
import { findSharedVariables } from "../state/productVariables";
import { InputChip } from "./InputChip";
import { InputField } from "./InputField";

/** Chooses the product for which the labels are printed. */
export const ProductInput = () => {
  const dispatch = useDispatch();
  const { setIsSelectingProduct, toggleCanEditProduct } = useAtPrintTime();
  const isActive = useSelector(selectActiveInputId) === StaticInputItem.Product;
  const names = useSelector(selectNamesOf(StaticInputItem.Product));
  // Without a shared product, or with an empty name, the chip shows the invitation to select and
  // counts as having no value.
  const name = useSelector(selectSharedProduct)?.name;
  const { allowAtPrintTimeProductEdits } = useSelector(selectConfig);
  // The pencil needs both the setting that allows edits and at least one variable shared by the
  // labels, since otherwise there would be nothing to edit.
  const hasVariables = findSharedVariables(useSelector(selectLabels)).length > 0;
  // Used by the row and by the chip, so a touch on either does the same: it makes this input the
  // active one and starts the selection.
  const open = () => {
    dispatch(setActiveInputId(StaticInputItem.Product));
    setIsSelectingProduct(true);
  };
  return (
    <InputField label={t("Product")} names={names} isActive={isActive} setActive={open} isStop={false}>
      <View style={styles.controls}>
        <InputChip
          text={name || t("Select")}
          accessibilityLabel={t("Select product")}
          isActive={isActive}
          hasValue={Boolean(name)}
          onPress={open}
        />
        {allowAtPrintTimeProductEdits && hasVariables && (
          <IconButton
            iconName="pencil"
            accessibilityLabel={t("Edit product")}
            onPress={toggleCanEditProduct}
          />
        )}
      </View>
    </InputField>
  );
};

const styles = StyleSheet.create({
  controls: { flexShrink: 1, flexDirection: "row", alignItems: "center", gap: 8 },
});
