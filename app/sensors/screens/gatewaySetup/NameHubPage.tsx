import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Button, focusAtOnce, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { getAdminWarning, selectMayAddDevices } from "../../rights";
import { selectSensorHub } from "../../state/gatewaySetup";
import type { StepProps } from "./setup";

/** Under this name people find the gateway. Afterwards it is registered. */
export const NameHubPage = ({ setup: { hub, hubName }, change }: StepProps) => {
  const dispatch = useDispatch();
  // After a failure it may have to be connected anew.
  useEffect(() => void dispatch(selectSensorHub(hub)), [dispatch, hub]);
  const ensureCanAdd = useEnsureRight(selectMayAddDevices, getAdminWarning());
  const goOn = async () => {
    if (await ensureCanAdd()) change({ step: "PROGRESS" });
  };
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
        <Button asLink disabled={hubName === ""} onPress={() => void goOn()}>
          {t("Connect")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};
