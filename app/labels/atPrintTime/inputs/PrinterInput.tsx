/*
 * Lets people choose the printer from those that the store selects for the label size. Each
 * printer becomes an option of SelectInput, with its id to find it again. A choice updates the
 * input's text and the selected printer, and may also be remembered for later prints.
 */
import { useDispatch, useSelector } from "react-redux";
import { Icon, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { rememberChoice } from "../../../printing/printers/usualPrinter";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { type AnyPrinter, isCloudPrinter } from "../../printing/choosePrinters";
import {
  selectPrintersForLabelSize,
  selectSelectedPrinter,
  updateInputValue,
  updateSelectedPrinter,
} from "../state/atPrintTime";
import { StaticInputItem } from "../state/inputs";
import { SelectInput, type SelectOption } from "./SelectInput";

const PrinterTypeIcon = ({ printer }: { readonly printer: AnyPrinter }) => {
  const { colors } = useAppTheme();
  return <Icon name={isCloudPrinter(printer) ? "cloud-outline" : "printer-pos"} color={colors.textMuted} />;
};

/**
 * Cloud printers and others keep their names in different fields. An empty name falls back to the
 * serial number, and without that to an empty text.
 */
const toOption = (printer: AnyPrinter): SelectOption => ({
  id: printer.id,
  name: (isCloudPrinter(printer) ? printer.name : printer.printerName) || printer.serial || "",
  icon: <PrinterTypeIcon printer={printer} />,
});

/** Chooses one of several printers for the labels. */
export const PrinterInput = () => {
  const dispatch = useDispatch();
  const printers = useSelector(selectPrintersForLabelSize);
  const selectedPrinter = useSelector(selectSelectedPrinter);
  const preferences = useSelector(selectDevicePreferences);
  return (
    <SelectInput
      label={t("Printer")}
      options={printers.map(toOption)}
      selected={selectedPrinter && toOption(selectedPrinter)}
      onSelect={({ id, name }) => {
        // The choice is stored twice: its name as the input's value, and its id as the selected
        // printer. Both must change together, or the row and the print would disagree.
        dispatch(updateInputValue({ itemId: StaticInputItem.Printer, valueOrUpdater: name }));
        dispatch(updateSelectedPrinter({ printerId: id }));
        const printer = printers.find((one) => one.id === id);
        // A choice is remembered by label size and serial number, so a printer without a serial is
        // left out, as are cloud printers.
        if (printer?.serial && !isCloudPrinter(printer))
          dispatch(rememberChoice(printer.labelSize ?? "", printer.serial, preferences));
      }}
    />
  );
};
