/*
 * Selects the chosen gateway in the store when the page appears, and lets people type its name.
 * Each keystroke goes straight into the shared set-up, so the name is still there after a step
 * back or a failure. "Connect" saves nothing itself: it only moves to the progress step, and it
 * stays disabled while the name is empty.
 */
import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { Button, focusAtOnce, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { selectSensorHub } from "../../state/gatewaySetup";
import type { StepProps } from "./setup";

/** Asks for the name under which people will find the gateway. */
export const NameHubPage = ({ setup: { hub, hubName }, change }: StepProps) => {
  const dispatch = useDispatch();
  // After a failure the gateway may no longer be connected.
  useEffect(() => void dispatch(selectSensorHub(hub)), [dispatch, hub]);
  return (
    <>
      <DialogBox.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Name")}
          value={hubName}
          onChangeText={(name) => change({ hubName: name })}
          autoCapitalize="none"
          autoCorrect={false}
        />
      </DialogBox.Content>
      <DialogBox.Footer style={{ justifyContent: "space-between" }}>
        <Button asLink onPress={() => change({ step: "NETWORK" })}>
          {t("Back")}
        </Button>
        <Button asLink disabled={hubName === ""} onPress={() => change({ step: "PROGRESS" })}>
          {t("Connect")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};
