/*
 * Looks through the known devices for printers that can take newer firmware and prompts for the
 * first one not yet dismissed. Dismissing puts its id into local state, so the next render finds
 * the next printer, or renders nothing when none is left. If the person doesn't want to be asked
 * again, that is also written to the printer's configuration and passed on by name. "Update" only
 * leads to the printer's page, with `updateFirmware=true` in the address.
 */
import { createSelector } from "@reduxjs/toolkit";
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, Checkbox, Text } from "../../components";
import { Modal } from "../../components/Modal";
import { LATEST_PRINTER_FIRMWARE } from "../../core/equipment";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { allDevices } from "../../peripherals/state/devices";
import { updatePrinter } from "../../peripherals/state/printers";
import { useHistory } from "../../router";
import { canUpgrade } from "../firmwareVersions";
import { nameOf } from "../nameOf";
import { ROUTES } from "../routes";
import { skipFirmwareUpdates } from "../skippedFirmware";

/**
 * All five conditions must hold. A printer without `configuredInterfaces` counts as having no
 * Wi-Fi, and an undefined `configuredPrinter` fails too, while a missing `configuration` does not
 * stop the prompt. A printer that is already updating drops out through its status.
 */
const shouldPromptUpgrade = (printer: PrinterDevice): boolean =>
  Boolean(printer.configuredInterfaces?.includes(INTERFACE_TYPES.WIFI)) &&
  printer.configuredPrinter === true &&
  canUpgrade(printer.firmware, LATEST_PRINTER_FIRMWARE) &&
  printer.printerStatus !== PrinterStatus.UPDATING_FIRMWARE &&
  !printer.configuration?.skipFirmwareUpdate;

/**
 * `filter` makes a new array on each run. Without the memoized selector, `useSelector` would take
 * that for a change and render again after every store update.
 */
const selectDevicesToUpdate = createSelector(allDevices, (devices) =>
  Object.values(devices).filter(shouldPromptUpgrade),
);

interface PromptProps {
  readonly printerName: string;
  readonly deviceId: string;
  readonly close: (skip: boolean) => void;
}

const PrinterFirmwareUpdatePrompt = ({ printerName, deviceId, close }: PromptProps) => {
  const history = useHistory();
  const [isSkipped, setIsSkipped] = useState(false);
  return (
    <Modal visible dismissable={false}>
      <Modal.Header title={t("Firmware Update")} />
      <Modal.Content>
        <Text>{t("There is a printer firmware update for %{printerName}.", { printerName })}</Text>
        <Checkbox
          value={isSkipped}
          onValueChange={setIsSkipped}
          label={t("Don't ask me again for this firmware version")}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={() => close(isSkipped)}>
          {t("Dismiss")}
        </Button>
        <Button onPress={() => history.push(`${ROUTES.PRINTERPAGE}/${deviceId}?updateFirmware=true`)}>
          {t("Update")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

/** Offers new firmware, for one printer after another. */
export const PrinterFirmwareCheck = () => {
  const dispatch = useDispatch();
  // Lives only as long as the component is mounted. A printer dismissed without skipping can be
  // offered again after that.
  const [dismissed, setDismissed] = useState<readonly string[]>([]);
  const printer = useSelector(selectDevicesToUpdate).find(({ id }) => !dismissed.includes(id));
  if (!printer) return null;
  const { id, name, configuration } = printer;
  const close = (skip: boolean) => {
    setDismissed([...dismissed, id]);
    if (!skip) return;
    // The spread keeps the printer's other settings in the object that is passed. An undefined
    // `configuration` spreads to nothing.
    dispatch(updatePrinter(id, { configuration: { ...configuration, skipFirmwareUpdate: true } }));
    // Takes the stored name and not the text of `nameOf`. For a printer without a name, only its
    // configuration records the skip.
    if (name) void skipFirmwareUpdates(name);
  };
  return <PrinterFirmwareUpdatePrompt printerName={nameOf(printer)} deviceId={id} close={close} />;
};
