/*
 * Walks a new location through its setup, one card at a time: a missing gateway comes first, then
 * a gateway that has not connected, then a missing sensor. The early returns stand in that order,
 * so a later step can rely on the earlier ones being done. Once there is a connected gateway and
 * at least one sensor, nothing is drawn.
 */
import { useSelector } from "react-redux";
import { useWebView } from "../../../components/WebView/useWebView";
import { TROUBLESHOOTING_LINKS } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { getAdminWarning, selectMayAddDevices } from "../../rights";
import { ActionCard } from "./ActionCard";
import { type Devices, hasConnectedGateway } from "./devices";

/** The next thing to do until the location gets its first temperature. */
export const SetupStatus = ({ gateways, sensors }: Pick<Devices, "gateways" | "sensors">) => {
  const { setupGateway, setupSensor } = useSensorNavigation();
  const openWebView = useWebView();
  const canAdd = useSelector(selectMayAddDevices);
  // Undefined for an empty list. With several gateways, the first alone decides which
  // troubleshooting page opens.
  const [gateway] = gateways;

  if (!gateway)
    return (
      <ActionCard
        title={t("Set up a gateway")}
        description={canAdd ? t("Sensors report their readings through it.") : getAdminWarning()}
        action={t("Setup Gateway")}
        disableAction={!canAdd}
        onPressAction={setupGateway}
      />
    );
  // One connected gateway is enough to go on, even if the first in the list has never connected.
  if (!hasConnectedGateway({ gateways }))
    return (
      <ActionCard
        title={t("Waiting for the gateway")}
        description={t("It has not connected yet. This can take some minutes after it was switched on.")}
        action={t("Troubleshoot")}
        onPressAction={() =>
          openWebView(TROUBLESHOOTING_LINKS.GATEWAY[gateway.loRaNodeId ? "LORA" : "BLUETOOTH"])
        }
      />
    );
  if (sensors.length > 0) return null;
  return (
    <ActionCard
      title={t("Add your first sensor")}
      description={
        canAdd ? t("The gateway is connected. Sensors near it can report now.") : getAdminWarning()
      }
      action={t("Connect Sensor")}
      disableAction={!canAdd}
      onPressAction={setupSensor}
    />
  );
};
