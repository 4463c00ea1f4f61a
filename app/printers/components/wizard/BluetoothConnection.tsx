import { useEffect, useEffectEvent } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { retryPrinter } from "../../../peripherals/state/printerSetup";
import { useHistory, useParams } from "../../../router";
import { getBluetoothKey } from "./bluetoothKey";
import { ConnectionPicture } from "./ConnectionPicture";
import { getStepPath } from "./paths";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { useGoOnWhenConnected } from "./useGoOnWhenConnected";
import { WizardStep } from "./WizardStep";

/** Follows the connection that the step before has asked for. */
export const BluetoothConnection = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const history = useHistory();
  const { change } = usePrinterSetupWizard();
  const key = getBluetoothKey();
  const status = useSelector(({ printerSetup }: State) => printerSetup.interfaces[key]?.status);
  const isConnected = status === "CONNECTED";
  const isUnderWay = isConnected || status === "CONNECTING";
  const hasFailed = status === "FAILED";
  const goBack = useEffectEvent(() => {
    change({
      bluetoothError: t("The printer did not answer over Bluetooth. Try again, or choose another way."),
    });
    history.goBack();
  });
  useEffect(() => {
    if (hasFailed) goBack();
  }, [hasFailed]);
  useGoOnWhenConnected(status, getStepPath("PRINTER_CALIBRATION", printerId));
  return (
    <WizardStep
      left="close"
      title={isConnected ? t("Bluetooth pairing complete") : t("Pairing Bluetooth")}
      description={isConnected ? undefined : t("It can take up to 5 minutes to pair device with printer.")}
      footer={
        !isUnderWay && (
          <Button outlined onPress={() => dispatch(retryPrinter(printerId, [key]))}>
            {t("Try again")}
          </Button>
        )
      }
    >
      {isUnderWay && <ConnectionPicture way="bluetooth" isConnected={isConnected} />}
    </WizardStep>
  );
};
