/*
 * Offers buttons that bring up the app's two kinds of short messages. Toasts go through the Redux
 * store, so this sample needs a store provider above it and something that draws the toasts.
 * Snackbars are shown by calling the manager directly, with no store in this code.
 */
import { useDispatch } from "react-redux";
import { Button, Icon } from "../../../components";
import SnackbarManager, { SnackbarType } from "../../../components/snackbar/SnackbarManager";
import { addToast, getToast } from "../../../core/toaster";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * show is called without its manager in front, so it must not rely on this.
 */
const { show, USER_DISMISS } = SnackbarManager;

const Toasts = () => {
  const dispatch = useDispatch();
  // Returns a handler, so that nothing is dispatched until the press. The argument itself, such as
  // the result of getToast, is already worked out while rendering.
  const add = (toast: Parameters<typeof addToast>[0]) => () => dispatch(addToast(toast));
  return (
    <SamplePage>
      <Button onPress={add("NEW_VERSION_TOAST")}>New version</Button>
      <Button onPress={add("TIMEZONE_DIFFERENCE")}>Time zone</Button>
      <Button onPress={add(getToast("PRINTER_FIRMWARE_UPDATE_COMPLETE", "1", "Kitchen", false))}>
        Printer
      </Button>
      <Button
        onPress={add({
          content: "Preference saved.",
          timeOut: 2000,
          hideDismiss: true,
          textAlign: "center",
        })}
      >
        Short
      </Button>
    </SamplePage>
  );
};

/**
 * The second snackbar has an action that shows another one, which tries a message following on
 * from a message.
 */
const Snackbars = () => (
  <SamplePage>
    <Button onPress={() => show("Trade request submitted.")}>Short</Button>
    <Button
      onPress={() =>
        show("3 labels wait for the printer", {
          duration: USER_DISMISS,
          description: "The printer Kitchen is out of paper.",
          action: { text: "PRINT QUEUE", onPress: () => show("Queue") },
        })
      }
    >
      Until somebody closes it
    </Button>
    <Button
      onPress={() =>
        show("Long press on a tile to print multiple labels.", {
          type: SnackbarType.Light,
          icon: <Icon name="information-outline" />,
        })
      }
    >
      Light
    </Button>
  </SamplePage>
);

const toaster: SandboxEntry = { name: "Toaster", components: { Toasts, Snackbars } };

export default toaster;
