/*
 * Triggers the two kinds of short message and shows the bar that a screen places itself. Toasts
 * are dispatched to the Redux store, so a store provider has to be above this component; snackbars
 * are shown by calling the manager directly. No toast is drawn here, because the buttons only send
 * requests. A wrapper that copies a value on a long press closes the page.
 */
import { useDispatch } from "react-redux";
import { Button, Icon, Text } from "../../components";
import { ClipboardWrapper } from "../../components/ClipboardWrapper";
import { Snackbar } from "../../components/snackbar/Snackbar";
import SnackbarManager, { SnackbarType } from "../../components/snackbar/SnackbarManager";
import { addToast, getToast } from "../../core/toaster";
import { Section } from "../Section";

/**
 * `addToast` is used with three kinds of argument: a bare name, the result of `getToast`, and an
 * object written in place with its own time-out and alignment. The copied value below is the
 * number 42, not the visible text "Batch 42".
 */
export const MessageExample = () => {
  const dispatch = useDispatch();
  // `show` is taken off the manager and called without it, which works only as long as it does not
  // rely on `this`. `USER_DISMISS` is passed in place of a duration. The action of that snackbar
  // calls `show` again, so one message can lead to the next.
  const { show, USER_DISMISS } = SnackbarManager;
  return (
    <>
      <Section row title="Toasts">
        <Button onPress={() => dispatch(addToast("NEW_VERSION_TOAST"))}>New version</Button>
        <Button onPress={() => dispatch(addToast("TIMEZONE_DIFFERENCE"))}>Time zone</Button>
        <Button
          onPress={() =>
            dispatch(addToast(getToast("PRINTER_FIRMWARE_UPDATE_COMPLETE", "1", "Kitchen", false)))
          }
        >
          Printer
        </Button>
        <Button
          onPress={() =>
            dispatch(
              addToast({
                content: "Preference saved.",
                timeOut: 2000,
                hideDismiss: true,
                textAlign: "center",
              }),
            )
          }
        >
          Short
        </Button>
      </Section>
      <Section row title="Snackbars">
        <Button outlined onPress={() => show("Trade request submitted.")}>
          Short
        </Button>
        <Button
          outlined
          onPress={() =>
            show("3 labels wait for the printer", {
              duration: USER_DISMISS,
              description: "The printer Kitchen is out of paper.",
              action: { text: "PRINT QUEUE", onPress: () => show("Queue") },
            })
          }
        >
          With an action
        </Button>
        <Button
          outlined
          onPress={() =>
            show("Long press on a tile to print multiple labels.", {
              type: SnackbarType.Light,
              icon: <Icon name="information-outline" />,
            })
          }
        >
          Light
        </Button>
      </Section>
      <Section title="Bars that a screen places">
        <Snackbar
          icon="alert"
          title="Printer offline"
          subtitle="Kitchen"
          actionText="DETAILS"
          onPress={() => show("Details")}
        />
        <Snackbar title="Of a fixed width" fixedWidth={320} />
      </Section>
      <Section row title="Copied by a long press">
        <ClipboardWrapper value={42}>
          <Text>Batch 42</Text>
        </ClipboardWrapper>
      </Section>
    </>
  );
};
