import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Icon, useAppTheme } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { t } from "../../../core/translator";
import { type AnyPrinter, isCloudPrinter } from "../../printing/choosePrinters";
import { selectPrintConfig, updateSelectedPrinter } from "../state/atPrintTime";
import { InputChip } from "./InputChip";
import { InputField } from "./InputField";

const nameOf = (printer: AnyPrinter): string =>
  (isCloudPrinter(printer) ? printer.name : printer.printerName) || printer.serial || "";

const PrinterTypeIcon = ({ printer }: { readonly printer: AnyPrinter }) => {
  const { colors } = useAppTheme();
  return <Icon name={isCloudPrinter(printer) ? "cloud-outline" : "printer-pos"} color={colors.textMuted} />;
};

/** Which of several printers takes the labels. */
export const PrinterInput = () => {
  const dispatch = useDispatch();
  const { printersForLabelSize, selectedPrinter } = useSelector(selectPrintConfig);
  const [isOpen, setIsOpen] = useState(false);
  const choose = (printer: AnyPrinter) => {
    setIsOpen(false);
    dispatch(updateSelectedPrinter(printer.id));
  };
  const open = () => setIsOpen(true);
  return (
    <InputField label={t("Printer")} isActive={false} setActive={open} isStop={false}>
      <ContextMenu
        visible={isOpen}
        onDismiss={() => setIsOpen(false)}
        accessibilityLabel={t("Printer")}
        anchor={
          <InputChip
            text={selectedPrinter ? nameOf(selectedPrinter) : t("Select")}
            hasValue={selectedPrinter !== undefined}
            icon={selectedPrinter && <PrinterTypeIcon printer={selectedPrinter} />}
            onPress={open}
          />
        }
      >
        {printersForLabelSize.map((printer) => (
          <ContextMenu.Item
            key={printer.id}
            title={nameOf(printer)}
            leadingIcon={<PrinterTypeIcon printer={printer} />}
            trailingIcon={printer.id === selectedPrinter?.id && <Icon name="check" />}
            selected={printer.id === selectedPrinter?.id}
            onPress={() => choose(printer)}
          />
        ))}
      </ContextMenu>
    </InputField>
  );
};
