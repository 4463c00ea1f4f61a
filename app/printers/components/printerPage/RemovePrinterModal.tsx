/*
 * Confirms the removal of a printer and, if it is the default for its label size, sees to a
 * successor. The candidates come from the configured printers, and useSave runs the changes in
 * sequence and supplies the busy state for the button. The popup completes only after the removal
 * went through; if a step fails, the ones after it don't run.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { Button, type PopupProps, Text } from "../../../components";
import { Modal } from "../../../components/Modal";
import { RadioButtons } from "../../../components/RadioButtons";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { selectAdaptedConfiguredPrinters } from "../../../peripherals/state/configuredPrinters";
import { clock } from "../../../platform/clock";
import { removePrinter, setDefaultPrinter } from "../../../printing/printers/printerMutations";
import { nameOf } from "../../nameOf";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly printer: PrinterDevice;
}

export const RemovePrinterModal = ({ printer, cancel, complete }: Props) => {
  const { id, serial, isDefault, lastSuccessfulPrint, labelSize, configuration } = printer;
  // Candidates to take over: other configured printers with the same label size. The printer
  // itself must be left out, or it could become its own successor.
  const others = useSelector(selectAdaptedConfiguredPrinters).filter(
    (other) => other.id !== id && other.labelSize === labelSize,
  );
  // The first candidate is preselected. With exactly one, no choice is displayed and that printer
  // takes over; with two or more, people can pick another. Undefined if there is none.
  const [heir, setHeir] = useState(others[0]?.id);
  const { save, isSaving } = useSave(
    async (commit) => {
      // Sets the new default printer before the old one is removed, so that these labels always have a printer.
      const next = isDefault && others.find((other) => other.id === heir);
      // Skipped if the removed printer isn't the default, where next is false, or if no other
      // printer has these labels, where it is undefined.
      if (next) await setDefaultPrinter(commit, next);
      await removePrinter(commit, printer);
      // The last print is kept in seconds and the clock runs in milliseconds: a print at 1000 and
      // a clock at 1060000 give 60000. A printer without a recorded print logs 0, which therefore
      // doesn't mean that it printed just now.
      logLabels("printer removed", {
        printerId: id,
        serial,
        millisSinceLastSuccessfulPrint: lastSuccessfulPrint ? clock.now() - lastSuccessfulPrint * 1000 : 0,
      });
      complete();
    },
    {
      event: "PRINTER_NOT_REMOVED",
      text: t("The printer could not be removed. It is still there."),
      log: logLabels,
    },
  );
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Just to confirm...")} onClosePress={cancel} />
      <Modal.Content>
        <Text>
          {t(
            "%{printer} will be removed from Kevra and will no longer be able to print labels unless it is reconnected.",
            { printer: nameOf(printer) },
          )}
        </Text>
        {configuration?.isShared && <Text>{t("It will be removed from all devices of this location.")}</Text>}
        {isDefault && others.length > 1 && (
          <>
            <Text>{t("Choose where labels of this size come out from now on.")}</Text>
            <RadioButtons
              accessibilityLabel={t("Default printer")}
              data={others.map((other) => ({ value: other.id, label: nameOf(other) }))}
              value={heir}
              onValueChange={setHeir}
            />
          </>
        )}
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("No, Cancel")}
        </Button>
        <Button
          testID="delete-button"
          type="red"
          loading={isSaving}
          disabled={isSaving}
          onPress={() => void save()}
        >
          {t("Yes, Remove printer")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
