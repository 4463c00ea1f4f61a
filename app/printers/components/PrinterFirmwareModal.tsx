/*
 * Compares a printer's firmware with `LATEST_PRINTER_FIRMWARE` and shows one of three things: a
 * notice that there is nothing to do, a dialog for going back from newer firmware, or the steps
 * for an update. The printer is read from the store by its id, and its Wi-Fi is checked before the
 * versions are compared. Both dialogs share one `updateFirmware`, which dispatches the update,
 * shows a snackbar and closes the modal. Only the dialog with the steps can also restart the
 * printer.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Text, useDimensions } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { Modal } from "../../components/Modal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { LATEST_PRINTER_FIRMWARE } from "../../core/equipment";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { deviceById } from "../../peripherals/state/devices";
import { updatePrinterFirmare } from "../../peripherals/state/printers";
import { resetPrinter } from "../../peripherals/state/printerSettings";
import { CompareResult, compareFirmwareVersions } from "../firmwareVersions";
import { nameOf } from "../nameOf";

interface NoticeProps {
  readonly text: string;
  readonly cancel: () => void;
}

/**
 * For the cases in which nothing can be updated. It isn't dismissable, so its button is the way to
 * `cancel`.
 */
const Notice = ({ text, cancel }: NoticeProps) => (
  <Modal visible dismissable={false}>
    <Modal.Header title={t("Check for Firmware updates")} />
    <Modal.TextContent text={text} />
    <Modal.Footer>
      <Button onPress={cancel}>{t("Ok")}</Button>
    </Modal.Footer>
  </Modal>
);

interface UpdateProps {
  readonly cancel: () => void;
  readonly updateFirmware: () => void;
}

/**
 * The footer of both dialogs, which is why it takes just the two functions they have in common.
 */
const UpdateButtons = ({ cancel, updateFirmware }: UpdateProps) => (
  <Modal.Footer>
    <Button asLink onPress={cancel}>
      {t("Cancel")}
    </Button>
    <Button onPress={updateFirmware}>{t("Update")}</Button>
  </Modal.Footer>
);

/**
 * Shown when the printer's version compares as greater than the recommended one. Unlike `Notice`
 * it can be dismissed, and the dismissal, the header's close button and "Cancel" all end in
 * `cancel`.
 */
const DowngradeAvailableModal = (props: UpdateProps) => (
  <Modal visible onDismiss={props.cancel}>
    <Modal.Header title={t("Firmware Update")} onClosePress={props.cancel} />
    <Modal.TextContent
      text={t(
        "Your printer firmware is newer than the recommended version. You may experience issues with your current version. This update will take approximately 5 minutes to complete. You may use the rest of the app in the meantime. Once you press, “Update” below, the lights on the printer will start to flash orange consecutively. Please do not power off your printer during the firmware update. The process is almost complete when the printer light (far left diamond in square) goes green.  Once that green light turns off and then goes solid green again, the process and the update is complete.",
      )}
    />
    <UpdateButtons {...props} />
  </Modal>
);

interface StepProps {
  readonly number: number;
  readonly title: string;
  /**
   * When given, it turns the title into a link button.
   */
  readonly onPress?: () => void;
  readonly children: ReactNode;
}

const Step = ({ number, title, onPress, children }: StepProps) => (
  <View>
    {onPress ? (
      <Button asLink onPress={onPress} style={styles.link}>
        {`${number}. ${title}`}
      </Button>
    ) : (
      <Text variant="subtitle1">{`${number}. ${title}`}</Text>
    )}
    <Text style={styles.description}>{children}</Text>
  </View>
);

/**
 * `rebootPrinter` is taken out of the props first, so that the rest is exactly what
 * `UpdateButtons` accepts and can be spread into it.
 */
const UpdateAvailableModal = ({
  rebootPrinter,
  ...props
}: UpdateProps & { readonly rebootPrinter: () => void }) => {
  const { isMobile } = useDimensions();
  return (
    <DialogBox title={t("Firmware Update")} size={isMobile ? "full" : "medium"} close={props.cancel}>
      <DialogBox.Content>
        <Text variant="subtitle1">
          {t("Updating your printer firmware will prevent certain connection problems.")}
        </Text>
        <Step number={1} title={t("Restart your printer.")} onPress={rebootPrinter}>
          {t("Push and hold the power button for 5 seconds and then turn it back on.")}
        </Step>
        <Step number={2} title={t("Verify the printer has been restarted.")}>
          {t("Press the pause button. If the printer does not pause, start over with Step 1.")}{" "}
          {t("Press the pause button again to unpause the printer. The printer should now be unpaused.")}
        </Step>
        <Step number={3} title={t('Tap on "Update".')}>
          {t(
            "This could take 10-15 minutes. Your printer will be unusable during this time. Do not touch it.",
          )}
        </Step>
        <Step number={4} title={t("You may continue to use the Kevra app.")}>
          {t("We will notify you when the update is finished.")}
        </Step>
      </DialogBox.Content>
      <UpdateButtons {...props} />
    </DialogBox>
  );
};

interface Props {
  /**
   * Only the id is asked for. Everything else comes from the store, so the modal follows changes
   * to the printer while it is open.
   */
  readonly printer: Pick<PrinterDevice, "id">;
  readonly cancel: () => void;
}

/** Whether there is other firmware for a printer, and the way to it. */
export const PrinterFirmwareModal = ({ printer: { id }, cancel }: Props) => {
  const dispatch = useDispatch();
  const printer = useSelector((state: State) => deviceById(state, id));
  // A device that the store doesn't have gets this notice too, since the optional chain then gives
  // undefined. Below this check `printer` is certain to exist, which the comparison and `nameOf`
  // rely on.
  if (!printer?.interfaces.includes(INTERFACE_TYPES.WIFI))
    return <Notice text={t("Setup the printer on WiFi to update the firmware.")} cancel={cancel} />;
  // The printer's version is the left side, so `GreaterThan` means that the printer is ahead of
  // the recommended firmware. Swapping the arguments would swap the two dialogs.
  const result = compareFirmwareVersions(printer.firmware, LATEST_PRINTER_FIRMWARE);
  if (result === CompareResult.Equal)
    return <Notice text={t("Your printer firmware is up to date.")} cancel={cancel} />;
  // Serves both directions: the target is `LATEST_PRINTER_FIRMWARE` whether the printer is behind
  // it or ahead of it.
  const updateFirmware = () => {
    dispatch(updatePrinterFirmare(id, LATEST_PRINTER_FIRMWARE));
    SnackbarManager.show(
      t("%{printerName} is updating in the background. You may continue to use the Kevra app.", {
        printerName: nameOf(printer),
      }),
      { duration: SnackbarManager.SHORT },
    );
    // Here `cancel` merely closes the modal. The update has been dispatched by then, and its end
    // isn't waited for.
    cancel();
  };
  // `Equal` has returned above, so every result other than `GreaterThan` leads to the dialog with
  // the steps.
  return result === CompareResult.GreaterThan ? (
    <DowngradeAvailableModal cancel={cancel} updateFirmware={updateFirmware} />
  ) : (
    <UpdateAvailableModal
      cancel={cancel}
      updateFirmware={updateFirmware}
      rebootPrinter={() => dispatch(resetPrinter(id))}
    />
  );
};

/**
 * The link loses its side padding and doesn't stretch, so that a title that can be pressed lines
 * up with the plain ones.
 */
const styles = StyleSheet.create({
  link: { alignSelf: "flex-start", paddingHorizontal: 0 },
  description: { paddingLeft: 20 },
});
