import { useState } from "react";
import { Button, type PopupProps, Text } from "../../../components";
import { Modal } from "../../../components/Modal";
import { RadioButtons } from "../../../components/RadioButtons";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { useChangePrinter } from "../../useChangePrinter";

interface Props extends PopupProps {
  readonly labelSize: string;
  /** The stock that the label's template asks for. */
  readonly mediaProfile?: { readonly id: string; readonly name?: string | null } | null;
  /** The connected printers. */
  readonly printers: readonly Pick<PrinterDevice, "id" | "name" | "printerName" | "labelSize">[];
}

/**
 * Says that no printer is set up for labels of this size. People can assign the size to one of the connected printers.
 */
export const AssignPrinterModal = ({ labelSize, mediaProfile, printers, complete }: Props) => {
  const [chosenId, setChosenId] = useState<string>();
  const { save: changePrinter } = useChangePrinter();
  useKeyboardAway();
  const assign = () => {
    if (chosenId) void changePrinter(chosenId, { labelSize, mediaProfile: mediaProfile?.id ?? null });
    complete();
  };
  const title = t("Configure printer");
  return (
    <Modal visible onDismiss={complete}>
      <Modal.Header title={title} onClosePress={complete} />
      <Modal.Content>
        <Text>
          {mediaProfile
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
          data={printers.map((printer) => ({
            value: printer.id,
            label: printer.printerName || printer.name || printer.id,
            details: printer.labelSize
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
        <Button disabled={!chosenId} onPress={assign}>
          {t("Save")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
