/*
 * Tells of a failure and gets the gateway ready for another try. Unless the gateway is still
 * connected after a Wi-Fi error, the page disconnects it and searches for it at once, so that it
 * may be found before anybody presses a button. "Back" and "Try Again" both go through `goTo`,
 * which leaves the page only if the search has found the gateway or the target is the list of
 * gateways. `setup.step` still names the step that failed.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { selectObstacle } from "../../../bluetooth/components/probeStatus";
import {
  cancelDeviceDiscovery,
  isDeviceConnected,
  selectBleDiscoveryStatus,
  selectGroup,
} from "../../../bluetooth/state/ble";
import { Button, layoutMetrics, Text, Touchable, useAppTheme } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { FindDevices } from "../../../components/FindDevices";
import { useWebView } from "../../../components/WebView/useWebView";
import { SupportArticle } from "../../../core/application/support";
import { HUB_ERROR_CONNECT_WIFI } from "../../../core/equipment";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectDomain } from "../../../state/auth/deviceAuth";
import {
  disconnectHub,
  discoverSensorHubs,
  type HubFailure,
  SENSOR_HUB_GROUP_ID,
  sensorsResetState,
} from "../../state/gatewaySetup";
import { type ConfigurationStep, getStepBefore, type StepProps } from "./setup";
import { logFailure } from "./setupLog";

interface Props extends StepProps {
  /**
   * Its code picks the advice: `HUB_ERROR_CONNECT_WIFI` asks people to check the password, and
   * other codes give the general text. With code 0 no error number is shown.
   */
  readonly failure: HubFailure;
}

/** Says that a step has failed, and leads back to it or to the step before. */
export const FailedPage = ({ setup, change, close, failure }: Props) => {
  const { hub, step } = setup;
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const openWebView = useWebView();
  const domain = useSelector(selectDomain);
  const isNear = useSelector((state: State) => selectGroup(state, SENSOR_HUB_GROUP_ID).includes(hub));
  const isDiscovering = useSelector(selectBleDiscoveryStatus) === "BLE_DISCOVERY_STARTED";
  const isConnected = useSelector((state: State) => isDeviceConnected(state, hub));
  // An obstacle is shown at once and comes before the notes on a missing gateway, which need a
  // press first.
  const obstacle = useSelector(selectObstacle);
  /** Somebody has tried to go on, and only then has to know that the gateway isn't found. */
  const [isWanted, setIsWanted] = useState(false);
  // The note goes by itself when the gateway turns up, but the page stays until somebody presses a
  // button again.
  const isMissing = isWanted && !isNear;
  const isNetworkError = failure.code === HUB_ERROR_CONNECT_WIFI;
  /** A gateway that only got a wrong password is still connected. */
  const isReady = isNetworkError && isConnected;

  // Many Bluetooth devices don't advertise while they are connected, so the gateway is let go
  // before the search begins.
  const search = () => {
    dispatch(disconnectHub(hub));
    dispatch(discoverSensorHubs());
  };
  const searchIfNeeded = useEffectEvent(() => {
    if (!isReady) search();
  });
  // Runs again when the connection changes: a gateway that was still connected after a Wi-Fi error
  // needs no search, but if it drops out later, `isReady` turns false and the search starts then.
  useEffect(() => searchIfNeeded(), [isReady]);
  const log = useEffectEvent(() => logFailure(setup, failure, domain));
  // The failure is logged once for each time the page appears. As `log` is an effect event, a
  // change of `setup` or `domain` doesn't log it again.
  useEffect(() => {
    log();
    return () => void dispatch(cancelDeviceDiscovery());
  }, [dispatch]);

  // If "PROGRESS" has failed, "Back" asks for "NAME" and "Try Again" for "PROGRESS", and both need
  // the gateway nearby. If "NETWORK" has failed, "Back" asks for "DISCOVER" and works at once.
  const goTo = (next: ConfigurationStep) => {
    // The list of gateways can be opened without this one, since people choose another there.
    if (isNear || next === "DISCOVER") {
      dispatch(sensorsResetState());
      // Going back to the list also forgets the chosen gateway. For other steps the spread `false`
      // adds nothing, so `hub` stays as it is.
      change({ step: next, ...(next === "DISCOVER" && { hub: "" }) });
    } else {
      // The step stays the same here. A new search starts at each press, even if an earlier one
      // has ended without result.
      setIsWanted(true);
      search();
    }
  };
  return (
    <>
      <DialogBox.Content style={styles.content}>
        <View role="alert">
          {failure.code !== 0 && <Text>{t("Error: %{errorCode}", { errorCode: failure.code })}</Text>}
          {isNetworkError ? (
            <>
              <Text>{t("Please check your wifi and password and try again.")}</Text>
              <Text>{t("If you continue having trouble, please reference the")}</Text>
            </>
          ) : (
            <Text>{t("The Gateway is having issues connecting. Try again or reference our")}</Text>
          )}
        </View>
        <Touchable
          role="link"
          onPress={() => {
            // Opening the guide also ends the set-up, and what was typed goes with the dialog.
            openWebView(SupportArticle.CONFIGURE_BT_GATEWAY);
            close();
          }}
          style={styles.link}
        >
          <Text style={[styles.underlined, { color: colors.primary }]}>{t("troubleshooting guide.")}</Text>
        </Touchable>
        {(obstacle || isMissing) && (
          <Text role="status">
            {obstacle ||
              (isDiscovering
                ? t("Looking for the gateway…")
                : t("The gateway was not found. Make sure that it has power and is close to this device."))}
          </Text>
        )}
        {isMissing && <FindDevices kind="gateway" onChosen={search} />}
      </DialogBox.Content>
      <DialogBox.Footer style={styles.footer}>
        <Button asLink onPress={() => goTo(getStepBefore(step))}>
          {t("Back")}
        </Button>
        <Button asLink onPress={() => goTo(step)}>
          {t("Try Again")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};

const styles = StyleSheet.create({
  link: { alignSelf: "flex-start", minHeight: layoutMetrics.touchTarget, justifyContent: "center" },
  content: { gap: 0 },
  underlined: { textDecorationLine: "underline" },
  footer: { justifyContent: "space-between" },
});
