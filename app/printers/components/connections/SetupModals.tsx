/*
 * Holds the dialogs that come up while a printer is set up: a choice after Bluetooth has failed, a
 * message about a failed reset, a question about using Bluetooth alone and a warning about the
 * wrong network. They are opened in different ways. The Bluetooth choice is visible as long as it
 * is mounted and ends through `cancel` or `complete`, the question is a promise, and the other two
 * follow flags in the store and close by dispatching false.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Icon, type PopupProps, Text, useAppTheme } from "../../../components";
import { confirm } from "../../../components/confirm";
import { Modal } from "../../../components/Modal";
import { logLabels } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { InterfaceTypes } from "../../../peripherals/interfaceTypes";
import {
  bleReset,
  retryPrinter,
  showWifiMessage,
  updateFailedResetModal,
} from "../../../peripherals/state/printerSetup";

// The pop-ups of a printer's set-up.

interface ChoiceProps {
  readonly title: string;
  readonly text: string;
  readonly onPress: () => void;
}

/**
 * The title is the text of the button, and the explanation stands above it.
 */
const Choice = ({ title, text, onPress }: ChoiceProps) => (
  <View style={styles.choice}>
    <Text>{text}</Text>
    <Button outlined onPress={onPress}>
      {title}
    </Button>
  </View>
);

interface ResetProps extends Pick<PopupProps, "cancel" | "complete"> {
  readonly printerId: string;
}

/** For somebody who tries Bluetooth again after it has failed. */
export const BluetoothResetModal = ({ printerId, cancel, complete }: ResetProps) => {
  const dispatch = useDispatch();
  // Only Bluetooth is tried again; the list keeps the other interfaces of the printer out of it.
  const retry = () => {
    dispatch(retryPrinter(printerId, [InterfaceTypes.Bluetooth]));
    complete();
  };
  // Like a retry, this only starts the work and closes the pop-up without waiting. How a reset
  // ends has to be told elsewhere.
  const reset = () => {
    dispatch(bleReset(printerId));
    complete();
  };
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title={t("Bluetooth Disconnected")} onClosePress={cancel} />
      <Modal.Content>
        <Text>{t("The Bluetooth connection failed. Choose one of the following:")}</Text>
        <Choice title={t("Retry Connecting")} text={t("Attempt to establish a connection")} onPress={retry} />
        <Choice
          title={t("Reset Printer")}
          text={t("Attempt to establish a connection after resetting the printer")}
          onPress={reset}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
      </Modal.Footer>
    </Modal>
  );
};

/** The set-up itself opens and closes the pop-ups that read this. */
const useSetup = () => useSelector(({ printerSetup }: State) => printerSetup);

/**
 * Can stay mounted all the time, since the flag in the store decides whether it is seen. The
 * defaults keep it closed, with an empty message, while the set-up has no such fields.
 */
export const ResetFailedModal = () => {
  const dispatch = useDispatch();
  const { isFailedResetModalOpen = false, printerResetErrorMessage = "" } = useSetup();
  // Each way of closing goes through the store. Hiding the dialog only locally would leave the
  // flag set.
  const close = () => dispatch(updateFailedResetModal(false));
  return (
    <Modal visible={isFailedResetModalOpen} onDismiss={close}>
      <Modal.Header title={t("Reset Failed")} onClosePress={close} />
      <Modal.TextContent text={printerResetErrorMessage} />
      <Modal.Footer>
        <Button onPress={close}>{t("OK")}</Button>
      </Modal.Footer>
    </Modal>
  );
};

/** Says that the printer can only be reached over Bluetooth. True if people accept that. */
export const confirmBluetoothOnly = async (): Promise<boolean> => {
  // The confirming button is the one for Bluetooth alone, so true means going on without another
  // connection. "ADD CONNECTION" is the cancelling side, and the caller has to lead on from there.
  const isContent = await confirm({
    title: t("Improve your printing experience"),
    text: t(
      "Connecting with Bluetooth alone is sometimes unreliable. Adding another connection type is recommended.",
    ),
    cancelText: t("ADD CONNECTION"),
    confirmText: t("USE BLUETOOTH ONLY"),
    isHarmless: true,
  });
  // An answer that isn't true is logged as "ADD CONNECTION", however it came about.
  logLabels(isContent ? "BLUETOOTH ONLY" : "ADD CONNECTION");
  return isContent;
};

/** The printer is in another network than this device. */
export const WifiMessage = ({ configureWifi }: { readonly configureWifi: () => void }) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  // The flag in the store has the same name as the imported action, hence the renaming. Without it
  // the flag would hide the action within this component, and `close` would have nothing to call.
  const { showWifiMessage: isShown = false, printerNetworkName = "" } = useSetup();
  const close = () => dispatch(showWifiMessage(false));
  // The caller's Wi-Fi configuration is started first, then the warning is taken away by the same
  // dispatch that the other buttons use.
  const changeNetwork = () => {
    configureWifi();
    close();
  };
  return (
    <Modal visible={isShown} onDismiss={close}>
      <Modal.Header title={t("Wrong Wi-Fi")} onClosePress={close} />
      <Modal.Content>
        <View style={styles.warning}>
          <Icon name="alert-octagon" color={colors.error} />
          <Text style={styles.text}>
            {t(
              "This device is connected to the wrong Wi-Fi network.\r\nPlease connect to: %{printerNetwork}",
              { printerNetwork: printerNetworkName },
            )}
          </Text>
        </View>
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={changeNetwork}>
          {t("CHANGE PRINTER WI-FI")}
        </Button>
        <Button onPress={close}>{t("OK, GOT IT")}</Button>
      </Modal.Footer>
    </Modal>
  );
};

const styles = StyleSheet.create({
  choice: { gap: 8, alignItems: "flex-start" },
  warning: { flexDirection: "row", gap: 16 },
  text: { flex: 1 },
});
