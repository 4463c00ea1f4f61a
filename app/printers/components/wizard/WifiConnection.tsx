/*
 * Follows the Wi-Fi status of the set-up in the store and turns it into a title and a picture.
 * Both come from stage, a copy that trails the status, whereas useConnectionOutcome gets the
 * status itself, together with the next step and the error text for a failure.
 */
import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { Button } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import type { SetupStatus } from "../../../peripherals/printers/connectionStatus";
import { clock } from "../../../platform/clock";
import { useHistory, useParams } from "../../../router";
import { ConnectionPicture } from "./ConnectionPicture";
import { getStepPath } from "./paths";
import { useConnectionOutcome } from "./useConnectionOutcome";
import { WizardStep } from "./WizardStep";

/** The least milliseconds for each stage, so that people can read it. */
const STAGE_TIME = 1000;

/**
 * A result of undefined also means that the status is no stage. hasStage relies on this, so a
 * status without a title is not copied and the last title stays.
 */
const getTitle = (stage?: SetupStatus): string | undefined => {
  switch (stage) {
    case "CONFIGURING_PRINTER":
      return t("Sharing Wi-Fi credentials with printer");
    case "CONNECTING":
    case "PRINTER_RESTARTING":
      return t("Verifying Wi-Fi connection");
    case "CONNECTED":
      return t("Printer connected to Wi-Fi network");
    default:
      return undefined;
  }
};

/**
 * The type allows undefined so that includes accepts a status that is not there yet; that does not
 * count as a failure.
 */
const FAILED: readonly (SetupStatus | undefined)[] = ["WIFI_CONFIG_FAILED", "FAILED", "NOT_FOUND"];

/** Shows how the printer gets its network, restarts, and is found there. */
export const WifiConnection = () => {
  const { printerId = "" } = useParams<"printerId">();
  const history = useHistory();
  const status = useSelector(({ printerSetup }: State) => printerSetup.interfaces.WiFi?.status);
  // Starts with the status of the first render, so a title known by then appears without delay.
  const [stage, setStage] = useState(status);
  const hasStage = getTitle(status) !== undefined;
  const hasFailed = FAILED.includes(status);
  useEffect(() => {
    if (hasStage) clock.setTimeout(() => setStage(status), STAGE_TIME);
  }, [hasStage, status]);
  const isConnected = useConnectionOutcome({
    status,
    next: getStepPath("PRINTER_CALIBRATION", printerId),
    hasFailed,
    failure: { wifiError: t("Something went wrong; check the credentials.") },
  });
  // The button needs the absence of a stage, a failure and a connection, as when the store holds
  // no Wi-Fi status.
  return (
    <WizardStep
      left="close"
      title={getTitle(stage) ?? ""}
      description={
        stage === "CONNECTED" ? undefined : t("The printer restarts for this. It can take a few minutes.")
      }
      footer={
        !hasStage &&
        !hasFailed &&
        !isConnected && (
          <Button outlined onPress={history.goBack}>
            {t("Try again")}
          </Button>
        )
      }
    >
      <ConnectionPicture way="wifi" isConnected={stage === "CONNECTED"} />
    </WizardStep>
  );
};
