/*
 * Sends the chosen network to the gateway once, when the page appears, and then only waits. The
 * store's stage leads on from here: as soon as it is "network", the set-up moves to the naming
 * step. The page has no buttons and shows no failure itself.
 */
import { useEffect, useEffectEvent } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { ProgressBar } from "../../../components/ProgressBar";
import { t } from "../../../core/translator";
import { connectToWifi, selectGatewaySetup } from "../../state/gatewaySetup";
import type { StepProps } from "./setup";

/** Shows how the gateway gets on with joining its network. */
export const ConnectWifiProgressPage = ({ setup, change }: StepProps) => {
  const { hub, networkName, isNetworkOpen, password } = setup;
  const dispatch = useDispatch();
  const isConnected = useSelector(selectGatewaySetup).stage === "network";
  const connect = useEffectEvent(() => {
    // An open network is joined with an empty password, even if one was typed earlier and is still
    // in the set-up.
    dispatch(connectToWifi(hub, networkName, isNetworkOpen ? "" : password));
  });
  useEffect(() => connect(), []);
  const goOn = useEffectEvent(() => change({ step: "NAME" }));
  useEffect(() => {
    if (isConnected) goOn();
  }, [isConnected]);
  return (
    <DialogBox.Content style={{ paddingBottom: 32 }}>
      <Text role="status">
        {t("The gateway joins “%{networkName}”. This can take half a minute.", { networkName })}
      </Text>
      <ProgressBar accessibilityLabel={t("Connecting")} />
    </DialogBox.Content>
  );
};
