/*
 * Settles which printer takes labels of one size when that isn't clear yet. Printers that already
 * hold the stock are offered first; if there are none, the same list shows all the given printers
 * and the answer assigns the stock to one of them. That one distinction, isChoice, decides the
 * title, the question, the details beside a name and what saving does. Either way the popup
 * completes with the id of the chosen printer.
 */
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, type PopupProps, Text } from "../../../components";
import { Modal } from "../../../components/Modal";
import { RadioButtons } from "../../../components/RadioButtons";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { hasPaper, rememberAnswer } from "../../../printing/printers/usualPrinter";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { getStatusSummary } from "../../statusTexts";
import { useChangePrinter } from "../../useChangePrinter";

/** Gives the id of the chosen printer. */
interface Props extends PopupProps<string> {
  readonly labelSize: string;
  /** The stock that the label's template asks for. */
  readonly mediaProfile?: { readonly id: string; readonly name?: string | null } | null;
  readonly printers: readonly PrinterDevice[];
}

/**
 * Lets people choose among the printers that have these labels. If there is none, it says so, and they can assign the
 * labels to one of the others.
 */
export const AssignPrinterModal = ({ labelSize, mediaProfile, printers, complete, cancel }: Props) => {
  // Nothing is preselected, so Save stays disabled until somebody picks a printer.
  const [chosenId, setChosenId] = useState<string>();
  const dispatch = useDispatch();
  const preferences = useSelector(selectDevicePreferences);
  const { save: changePrinter } = useChangePrinter();
  useKeyboardAway();
  // Without a media profile, hasPaper gets undefined as its third argument and has just the label
  // size to go by.
  const fitting = printers.filter((printer) => hasPaper(printer, labelSize, mediaProfile?.id));
  const isChoice = fitting.length > 0;
  // Of three printers with two that fit, those two are offered; if none fits, all three are. A
  // single fitting printer still counts as a choice.
  const offered = isChoice ? fitting : printers;
  const save = () => {
    // Looks in the offered list, not in all printers: the list is computed anew on each render, so
    // a printer picked earlier may have dropped out. Then nothing is saved and the modal stays
    // open.
    const chosen = offered.find((printer) => printer.id === chosenId);
    if (!chosen) return;
    // Not awaited: complete below hands the id back without waiting for this change to finish. A
    // real choice leaves the printer's setup alone and is remembered instead, provided that the
    // printer has a serial; one without a serial is still returned as the answer.
    if (!isChoice) void changePrinter(chosen.id, { labelSize, mediaProfile: mediaProfile?.id ?? null });
    else if (chosen.serial) dispatch(rememberAnswer(labelSize, chosen, fitting, preferences));
    complete(chosen.id);
  };
  const title = isChoice ? t("Choose a printer") : t("Configure printer");
  // In a choice the label size is the same for all, so the status helps to decide. In an
  // assignment the useful fact is which labels the printer would give up. Empty if that is
  // unknown.
  const describe = ({ labelSize: present, printerStatus }: PrinterDevice) => {
    if (isChoice) return printerStatus ? getStatusSummary(printerStatus) : "";
    return present ? t("Has %{labelSize} labels now", { labelSize: present }) : "";
  };
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={title} onClosePress={cancel} />
      <Modal.Content>
        <Text>
          {isChoice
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
            details: describe(printer),
          }))}
          value={chosenId}
          onValueChange={setChosenId}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button disabled={!chosenId} onPress={save}>
          {t("Save")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};
