/*
 * Checks the network name and password that a printer is to get, hands them to the store and moves
 * to the page that waits for the result. The entries are kept in the wizard's shared setup, so
 * they are still there when a failed attempt leads back here, together with the error in
 * wifiError. Only the mark that Continue was pressed too early is local to this page.
 */
import { useState } from "react";
import { useDispatch } from "react-redux";
import { PasswordInput } from "../../../auth/components/setup/PasswordInput";
import { Button } from "../../../components";
import { t } from "../../../core/translator";
import { SETUP_STATUS } from "../../../peripherals/printers/connectionStatus";
import { configWifi, updateStatus } from "../../../peripherals/state/printerSetup";
import { useHistory, useParams } from "../../../router";
import { getNetworkProblem } from "../../networkNames";
import { useWifiName } from "../../useWifiName";
import { NetworkField } from "../NetworkField";
import { getStepPath } from "./paths";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

/**
 * Asks for the password of this device's network, which the printer joins. If the system doesn't tell the network's
 * name, people type it.
 */
export const WifiSetup = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const history = useHistory();
  const { setup, change } = usePrinterSetupWizard();
  const { wifiName, wifiPassword, wifiError } = setup;
  const knownName = useWifiName();
  const [isMissing, setIsMissing] = useState(false);
  // A name from the system wins over a typed one, which counts only while knownName is null or
  // undefined.
  const ssid = knownName ?? wifiName;
  const problem = getNetworkProblem(ssid);
  const goOn = () => {
    // Once set, isMissing stays set while this page is mounted, so after one refused press a field
    // that is emptied again shows its error at once.
    if (ssid === "" || wifiPassword === "" || problem) return setIsMissing(true);
    // Clears the result of the last attempt, which the next step would take for that of this one.
    dispatch(updateStatus(SETUP_STATUS.CONFIGURING_PRINTER));
    dispatch(configWifi(printerId, { password: wifiPassword, ssid }));
    // Otherwise the old error would still stand under the password when people come back from the
    // next step.
    change({ wifiError: undefined });
    history.push(getStepPath("WIFI_CONNECT", printerId));
  };
  return (
    <WizardStep
      left="back"
      title={
        knownName === null
          ? t("Enter your Wi-Fi network and its password")
          : t("Enter password for “%{wifiSSID}”", { wifiSSID: knownName })
      }
      description={t(
        "Kevra will share the Wi-Fi credentials for this network with the printer to enable printing over Wi-Fi.",
      )}
      footer={<Button onPress={goOn}>{t("Continue")}</Button>}
    >
      {knownName === null && (
        <NetworkField
          value={wifiName}
          onChange={(name) => change({ wifiName: name })}
          error={isMissing && wifiName === "" ? t("Enter the name of the network.") : problem}
        />
      )}
      <PasswordInput
        label={t("Wi-Fi password")}
        value={wifiPassword}
        onChangeText={(text) => change({ wifiPassword: text })}
        error={
          isMissing && wifiPassword === "" ? t("Enter the password.") : (knownName && problem) || wifiError
        }
      />
    </WizardStep>
  );
};
