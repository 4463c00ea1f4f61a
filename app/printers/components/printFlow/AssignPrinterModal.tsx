import { useState } from "react";
import { useDispatch } from "react-redux";
import { Button, type PopupProps, Text } from "../../../components";
import { Modal } from "../../../components/Modal";
import { RadioButtons } from "../../../components/RadioButtons";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { hasStock, rememberChoice } from "../../../printing/printers/usualPrinter";
import { useChangePrinter } from "../../useChangePrinter";

interface Props extends PopupProps {
  readonly labelSize: string;
  /** The stock that the label's template asks for. */
  readonly mediaProfile?: { readonly id: string; readonly name?: string | null } | null;
  /** The connected printers. */
  readonly printers: readonly Pick<
    PrinterDevice,
    "id" | "name" | "printerName" | "serial" | "labelSize" | "configuration"
  >[];
}

/**
 * Says that no printer is set up for labels of this size. People can assign the size to one of the connected printers,
 * or choose among several that have it.
 */
export const AssignPrinterModal = ({ labelSize, mediaProfile, printers, complete }: Props) => {
  const [chosenId, setChosenId] = useState<string>();
  const dispatch = useDispatch();
  const { save: changePrinter } = useChangePrinter();
  useKeyboardAway();
  const fitting = printers.filter(
    (printer) => printer.labelSize === labelSize && hasStock(printer, mediaProfile?.id),
  );
  const hasSeveral = fitting.length > 1;
  const offered = hasSeveral ? fitting : printers;
  const save = () => {
    const serial = offered.find(({ id }) => id === chosenId)?.serial;
    if (hasSeveral && serial) dispatch(rememberChoice(labelSize, serial));
    else if (chosenId) void changePrinter(chosenId, { labelSize, mediaProfile: mediaProfile?.id ?? null });
    complete();
  };
  const title = hasSeveral ? t("Choose a printer") : t("Configure printer");
  return (
    <Modal visible onDismiss={complete}>
      <Modal.Header title={title} onClosePress={complete} />
      <Modal.Content>
        <Text>
          {hasSeveral
            ? t("Several printers have %{labelSize} labels. Which one should print them?", { labelSize })
            : mediaProfile
              ? t(
                  "There are no printers currently configured with the %{profileName} profile. Select a printer to assign to this profile:",
                  { profileName: mediaProfile.name ?? "" },
                )
              : t(
                  "There are no printers currently configured for %{labelSize} labels. Select a printer to assign to this size:",
                  { labelSize },
                )}
        </Text>
        <RadioButtons
          accessibilityLabel={title}
          data={offered.map((printer) => ({
            value: printer.id,
            label: printer.printerName || printer.name || printer.id,
            details:
              printer.labelSize && !hasSeveral
                ? t("Has %{labelSize} labels now", { labelSize: printer.labelSize })
                : "",
          }))}
          value={chosenId}
          onValueChange={setChosenId}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={() => complete()}>
          {t("Cancel")}
        </Button>
        <Button disabled={!chosenId} onPress={save}>
          {t("Save")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
