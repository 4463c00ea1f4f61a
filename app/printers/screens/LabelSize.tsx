/*
 * Lets a user pick the label size of one printer and saves it when asked. The selector only
 * changes local state. Both the Save button and the question about unsaved changes go through the
 * same store step, so a size is saved in one way however the page is left. A successful save also
 * offers a calibration for the printer.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type PopupProps, usePromisePortal } from "../../components";
import { Modal } from "../../components/Modal";
import { Page } from "../../components/Page";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { labelSizeOf } from "../../peripherals/printers/labelSize";
import { useHistory } from "../../router";
import { PrinterLabelSizeSelector } from "../components/PrinterLabelSizeSelector";
import { ROUTES } from "../routes";
import { useChangePrinter } from "../useChangePrinter";
import { useOfferCalibration } from "../useOfferCalibration";

const SaveAlertModal = ({ cancel, complete }: PopupProps<"save" | "discard">) => (
  <Modal visible onDismiss={cancel}>
    <Modal.Header title={t("Changes are not saved")} onClosePress={cancel} />
    <Modal.TextContent
      text={t(
        "Label size you selected may not be saved. Please click on the SAVE button to apply the changes or click on DISCARD to remove the changes.",
      )}
    />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("Cancel")}
      </Button>
      <Button asLink type="red" onPress={() => complete("discard")}>
        {t("Discard")}
      </Button>
      <Button onPress={() => complete("save")}>{t("Save")}</Button>
    </Modal.Footer>
  </Modal>
);

/** Asks which labels a printer holds. */
export const LabelSize = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id } = printer;
  const current = labelSizeOf(printer);
  const page = `${ROUTES.PRINTERPAGE}/${id}`;
  // Null means that the printer has no size and none was picked yet. The state is set from the
  // printer on the first render only, so a later change of the printer does not overwrite the
  // choice.
  const [chosen, setChosen] = useState<string | null>(current ?? null);
  // Going from one size to another and back again counts as no change, because the choice is
  // compared with the printer's present size.
  const isChanged = chosen !== null && chosen !== current;
  const { save, isSaving } = useChangePrinter({ isTap: false });
  const offerCalibration = useOfferCalibration();
  const { showPortalAsync } = usePromisePortal();
  const history = useHistory();
  // Tells its callers whether the save succeeded, since both of them stay on the page if it did
  // not.
  const store = async () => {
    // A plain size has no stock of its own.
    const isSaved = await save(id, { labelSize: chosen, mediaProfile: null });
    // The calibration is not awaited, so the caller can leave the page while the offer is still
    // open.
    if (isSaved) void offerCalibration(printer.serial ?? "");
    return isSaved;
  };
  useUnsaved(isChanged, async () => {
    const { cancelled, data } = await showPortalAsync(SaveAlertModal);
    // True after a discard or a successful save, false after a cancel or a failed save. The save
    // runs only when the answer was not a discard.
    return !cancelled && (data === "discard" || (await store()));
  });
  const saveAndLeave = async () => {
    if (await store()) history.goUp(page);
  };
  return (
    <Page title={t("Label Size")} parent={page}>
      <PrinterLabelSizeSelector selectedLabelSize={current} onChange={setChosen} />
      <View style={styles.footer}>
        <Button loading={isSaving} disabled={!isChanged || isSaving} onPress={() => void saveAndLeave()}>
          {t("Save")}
        </Button>
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({ footer: { alignItems: "flex-end", padding: 16 } });
