import { usePromisePortal } from "../../components";
import { useStable } from "../../components/useStable";
import { lazyScreen, useHistory } from "../../router";
import { ADD_SENSOR_ROUTE, GATEWAYS, getHubDetailsRoute, getSensorDetailsRoute } from "../paths";

const AddBTGatewayModal = lazyScreen(async () => ({
  default: (await import("../screens/gatewaySetup/AddBTGatewayModal")).AddBTGatewayModal,
}));
const SensorsOptionSheet = lazyScreen(async () => ({
  default: (await import("../screens/gatewaySetup/SensorsOptionSheet")).SensorsOptionSheet,
}));

/** How one screen of the sensors leads to another. */
export const useSensorNavigation = () => {
  const history = useHistory();
  const { showPortal } = usePromisePortal();
  return {
    toSensorDetails: useStable((sensorId: string) => history.push(getSensorDetailsRoute(sensorId))),
    toHubDetails: useStable((hubId: string, hubName: string, timezone: string) =>
      history.push(getHubDetailsRoute(hubId, hubName, timezone)),
    ),
    setupSensor: useStable(() => history.push(ADD_SENSOR_ROUTE)),
    /** Asks first how the gateway is connected. */
    setupGateway: useStable(() => showPortal(SensorsOptionSheet, { setupType: "GATEWAY" })),
    toAddBluetoothGateway: useStable(() => showPortal(AddBTGatewayModal)),
    toAddLoraGateway: useStable(() => history.push(GATEWAYS.ADD_LORA_GATEWAY)),
  };
};
