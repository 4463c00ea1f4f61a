/*
 * Tries out notifications in two ways. A switch keeps a stored setting for background events and
 * asks for the system's permission, and below it each known toast id has a pair of buttons that
 * add and remove it in the Redux store. The buttons' colors follow the store, so they also change
 * when a toast comes or goes by other means.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import { SwitchRow } from "../../../components/settingsRows";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { attempt } from "../../../core/async/attempt";
import { STORAGE_KEY } from "../../../core/storageKeys";
import {
  addToast,
  getPrinterFirmwareCompleteToast,
  getPrinterRebootCompleteToast,
  removeToast,
  selectToasts,
  type Toast,
  TOAST_ID,
} from "../../../core/toaster";
import { keyValue } from "../../../platform/keyValue";
import { notifications } from "../../../platform/notifications";
import { ToolPage, ToolSection } from "../../components/ToolPage";

const { NOTIFY_ON_BACKGROUND_EVENT } = STORAGE_KEY;

const Notifications = () => (
  <ToolPage>
    <BackgroundSwitch />
    <ToolSection>
      {Object.values(TOAST_ID).map((id) => (
        <ToastRow key={id} id={id} />
      ))}
    </ToolSection>
  </ToolPage>
);

/**
 * "Off" is the absence of the key and not a stored "false", because the reading below only checks
 * whether there is a value.
 */
const store = async (isOn: boolean): Promise<void> => {
  if (!isOn) return keyValue.remove(NOTIFY_ON_BACKGROUND_EVENT);
  // Stored before the permission is asked for, so a refusal leaves the setting on and only shows a
  // message.
  await keyValue.set(NOTIFY_ON_BACKGROUND_EVENT, "true");
  if (!(await notifications.requestPermission()))
    SnackbarManager.show("This device shows no notifications of Kevra.");
};

const BackgroundSwitch = () => {
  // Undefined until the stored value has been read. The switch is disabled for that time, so that
  // the late answer can't overwrite a choice somebody has just made.
  const [isOn, setIsOn] = useState<boolean>();
  useEffect(() => {
    void attempt("SETTING_NOT_READ", async () =>
      setIsOn((await keyValue.get(NOTIFY_ON_BACKGROUND_EVENT)) !== null),
    );
  }, []);
  const change = (next: boolean) => {
    // Moves the switch at once, without waiting for the storage or the permission.
    setIsOn(next);
    void attempt("SETTING_NOT_STORED", () => store(next));
  };
  return (
    <SwitchRow
      name="notify"
      title="Notify on background event"
      value={isOn ?? false}
      isDisabled={isOn === undefined}
      onSwitchChange={(_name, next) => change(next)}
    />
  );
};

/** No real printer has this id, so nothing else removes the notifications. */
const SAMPLE_PRINTER = ["sample", "Sample printer"] as const;

/**
 * Keyed by the values of TOAST_ID. These toasts need a printer to speak of, while an id that is
 * missing here is added as the bare id. They are functions, so each press builds its toast anew.
 */
const SAMPLES: Readonly<Record<string, () => Toast>> = {
  PRINTER_FIRMWARE_UPDATE_COMPLETE: () => getPrinterFirmwareCompleteToast(...SAMPLE_PRINTER, true),
  PRINTER_REBOOT_COMPLETE: () => getPrinterRebootCompleteToast(...SAMPLE_PRINTER),
};

/** Lets a long name break after each of its words, as it is wider than a phone. */
const breakable = (text: string): string => text.replaceAll("_", "_\u200B");

const ToastRow = ({ id }: { readonly id: string }) => {
  const dispatch = useDispatch();
  // Ids of notifications on printers end with a colon and the printer's id.
  const shown = useSelector(selectToasts).filter(({ toastId }) => String(toastId).split(":")[0] === id);
  const isShown = shown.length > 0;
  // One id can stand for several toasts, one for each printer, and all of them go. With none shown
  // the loop does nothing.
  const remove = () => {
    for (const { toastId } of shown) dispatch(removeToast(toastId));
  };
  // The labels for screen readers carry the plain name, without the zero-width spaces that
  // breakable puts in.
  return (
    <View style={styles.row}>
      <Button
        type={isShown ? "gray" : "blue"}
        aria-label={`Add ${id}`}
        onPress={() => dispatch(addToast(SAMPLES[id]?.() ?? id))}
        style={styles.button}
      >
        {breakable(`Add ${id}`)}
      </Button>
      <Button
        type={isShown ? "blue" : "gray"}
        aria-label={`Remove ${id}`}
        onPress={remove}
        style={styles.button}
      >
        {breakable(`Remove ${id}`)}
      </Button>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 8 },
  button: { flex: 1, minWidth: 0 },
});

export default Notifications;
