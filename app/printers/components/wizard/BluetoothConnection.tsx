/*
 * Follows the status of one interface in the store and derives title, picture and footer from it.
 * It dispatches nothing on arrival, only when people try again, and then for this interface alone.
 * The outcome hook gets the status, the next step and the text for a failure, and tells whether
 * the printer is connected.
 */
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { retryPrinter } from "../../../peripherals/state/printerSetup";
import { useParams } from "../../../router";
import { getBluetoothKey } from "./bluetoothKey";
import { ConnectionPicture } from "./ConnectionPicture";
import { getStepPath } from "./paths";
import { useConnectionOutcome } from "./useConnectionOutcome";
import { WizardStep } from "./WizardStep";

/** Shows the progress of the Bluetooth connection that the step before has started. */
export const BluetoothConnection = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const key = getBluetoothKey();
  // Undefined as long as the store has no entry for this interface.
  const status = useSelector(({ printerSetup }: State) => printerSetup.interfaces[key]?.status);
  // Only FAILED counts as a failure, so a missing status is not reported as one.
  const isConnected = useConnectionOutcome({
    status,
    next: getStepPath("PRINTER_CALIBRATION", printerId),
    hasFailed: status === "FAILED",
    failure: {
      bluetoothError: t("The printer did not answer over Bluetooth. Try again, or choose another way."),
    },
  });
  // A finished connection counts as under way too, so the picture stays and no retry is offered.
  // Picture and button exclude each other: with FAILED, or without a status, only the button
  // shows.
  const isUnderWay = isConnected || status === "CONNECTING";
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
