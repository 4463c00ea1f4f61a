import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Button, focusAtOnce, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { SensorsPermission } from "../../../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../../../state/auth/personAuth";
import { selectSensorHub } from "../../state/gatewaySetup";
import type { StepProps } from "./setup";

const selectCanAddGateways = (state: State): boolean =>
  selectIsSensorAdmin(state) || selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES);

/** Under this name people find the gateway. Afterwards it is registered. */
export const NameHubPage = ({ setup: { hub, hubName }, change }: StepProps) => {
  const dispatch = useDispatch();
  // After a failure it may have to be connected anew.
  useEffect(() => void dispatch(selectSensorHub(hub)), [dispatch, hub]);
  const ensureCanAdd = useEnsureRight(selectCanAddGateways, t("Sensors can only be setup by device admins."));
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
