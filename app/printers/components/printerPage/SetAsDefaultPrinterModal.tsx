/*
 * Asks whether a printer should become the default for its label size, and saves that on
 * confirmation. PrinterQuestion frames the question, while useSave runs the change and tells the
 * button when it is busy, which blocks a second press.
 */
import { Button, type PopupProps } from "../../../components";
import { logLabels } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client/useSave";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { setDefaultPrinter } from "../../../printing/printers/printerMutations";
import { nameOf } from "../../nameOf";
import { PrinterQuestion } from "../PrinterQuestion";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly printer: PrinterDevice;
}

export const SetAsDefaultPrinterModal = ({ printer, cancel, complete }: Props) => {
  // If the change fails, complete isn't reached, so the caller isn't told of a success. The error
  // text can say that the default is the same, because this is the one change made.
  const { save, isSaving } = useSave(
    async (commit) => {
      await setDefaultPrinter(commit, printer);
      complete();
    },
    {
      event: "DEFAULT_PRINTER_NOT_SET",
      text: t("The default printer could not be changed. It is still the same one."),
      log: logLabels,
    },
  );
  return (
    <PrinterQuestion
      title={t("Set as default")}
      text={t(
        "Labels of %{labelSize} will come out at %{printer}, unless somebody chooses another printer.",
        {
          labelSize: printer.labelSize ?? "",
          printer: nameOf(printer),
        },
      )}
      cancel={cancel}
    >
      <Button loading={isSaving} disabled={isSaving} onPress={() => void save()}>
        {t("Set as default")}
      </Button>
    </PrinterQuestion>
  );
};
