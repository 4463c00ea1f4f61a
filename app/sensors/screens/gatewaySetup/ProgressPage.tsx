/*
 * Checks once, when the page appears, whether the user may add devices, and then takes one of two
 * paths. A gateway with a serial number is saved on the server and then told to connect, while one
 * without gets a token and skips the mutation. The store's stage moves the bar and, at "finished",
 * leads to the success step. Failures found here go to the store as well, through `hubFailed`.
 */
import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { HUB_ERROR_MISSING_HUB_INFO, HUB_ERROR_SAVE_RECORD } from "../../../core/equipment";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { getAdminWarning, selectMayAddDevices } from "../../rights";
import {
  configureHubToken,
  connectToKevra,
  HUB_STAGES,
  hubFailed,
  selectGatewaySetup,
} from "../../state/gatewaySetup";
import type { ProgressPage_online_Mutation } from "./__generated__/ProgressPage_online_Mutation.graphql";
import { PercentBar } from "./PercentBar";
import type { StepProps } from "./setup";
import { logSuccess } from "./setupLog";

const mutation = graphql`
  mutation ProgressPage_online_Mutation($input: ConfigureSensorHubInput!) {
    configureSensorHub(input: $input) {
      sensorHub {
        id
        name
        macAddress
      }
    }
  }
`;

/** Adds the gateway to the server, and lets it start work. */
export const ProgressPage = ({ setup, change }: StepProps) => {
  const { hub, hubName, hubWifiMacAddress } = setup;
  const dispatch = useDispatch();
  const { stage, serialNumber } = useSelector(selectGatewaySetup);
  const ensureMayAdd = useEnsureRight(selectMayAddDevices, getAdminWarning());
  const { save } = useSave(
    (commit) =>
      commit<ProgressPage_online_Mutation>({
        mutation,
        variables: { macAddress: hubWifiMacAddress.toLowerCase(), name: hubName, serialNumber },
      }),
    // `FailedPage` tells of the failure.
    { event: "configureSensorHub failed", text: () => null, log: logSensors },
  );

  // `isStillWanted` is asked after each wait, because the page may be gone by then, and a late
  // answer would change the step or the store behind another page. A save that is under way isn't
  // called back; only its result is ignored.
  const begin = useEffectEvent(async (isStillWanted: () => boolean) => {
    // Asked at each try, since somebody else may have signed in.
    const isAllowed = await ensureMayAdd();
    if (!isStillWanted()) return undefined;
    // A missing right isn't treated as a failure. From the name step, "Connect" opens this page
    // anew and asks again.
    if (!isAllowed) return change({ step: "NAME" });
    // This path comes before the check of the address, since only the mutation below needs one.
    if (!serialNumber) return dispatch(configureHubToken(hub, hubName));
    // Without an address the server would take it for another gateway without one, whose sensors would fall silent.
    if (!hubWifiMacAddress)
      return dispatch(hubFailed({ code: HUB_ERROR_MISSING_HUB_INFO, message: "The address is unknown." }));
    const isSaved = await save();
    if (!isStillWanted()) return undefined;
    // The gateway connects only after the server has its record.
    return dispatch(
      isSaved
        ? connectToKevra(hub)
        : hubFailed({ code: HUB_ERROR_SAVE_RECORD, message: "The server has no record." }),
    );
  });
  // Each run has a flag of its own, so a cleanup stops just the run it belongs to, even where
  // React's strict mode runs the effect twice.
  useEffect(() => {
    let isHere = true;
    void begin(() => isHere);
    return () => void (isHere = false);
  }, []);

  const isFinished = stage === "finished";
  const finish = useEffectEvent(() => {
    logSuccess(setup);
    change({ step: "SUCCESS" });
  });
  useEffect(() => {
    if (isFinished) finish();
  }, [isFinished]);
  // The bar stands at 0 % before the first stage and reaches 100 % at "finished".
  return (
    <DialogBox.Content style={styles.content}>
      <Text role="status" style={styles.text}>
        {t("Setting up gateway...")}
      </Text>
      <PercentBar current={stage === null ? 0 : HUB_STAGES[stage]} total={HUB_STAGES.finished} />
    </DialogBox.Content>
  );
};

const styles = StyleSheet.create({
  content: { paddingBottom: 32 },
  text: { minHeight: 80 },
});
