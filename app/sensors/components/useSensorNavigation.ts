import { useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { useStable } from "../../components/useStable";
import { lazyScreen, useHistory } from "../../router";
import { selectShouldShowSensorUnitTemplates } from "../../state/settings/selectors";
import {
  ADMINS,
  GATEWAYS,
  getAddSensorRoute,
  getHubDetailsRoute,
  getSensorDetailsRoute,
  SENSOR_UNIT_TEMPLATES,
} from "../paths";

const AddBTGatewayModal = lazyScreen(async () => ({
  default: (await import("../screens/gatewaySetup/AddBTGatewayModal")).AddBTGatewayModal,
}));
const SensorsOptionSheet = lazyScreen(async () => ({
  default: (await import("../screens/gatewaySetup/SensorsOptionSheet")).SensorsOptionSheet,
}));

/** Opens the screens of the sensors. */
export const useSensorNavigation = () => {
  const history = useHistory();
  const { showPortal } = usePromisePortal();
  const hasTemplates = useSelector(selectShouldShowSensorUnitTemplates);
  const toSetup = {
    /** Companies with kinds of units are first asked for the unit. */
    setupSensor: useStable(() => history.push(hasTemplates ? SENSOR_UNIT_TEMPLATES : getAddSensorRoute())),
    toAddBluetoothGateway: useStable(() => showPortal(AddBTGatewayModal)),
    toAddLoraGateway: useStable(() => history.push(GATEWAYS.ADD_LORA_GATEWAY)),
  };
  return {
    ...toSetup,
    toSensorDetails: useStable((sensorId: string) => history.push(getSensorDetailsRoute(sensorId))),
    toHubDetails: useStable((hubId: string, hubName: string, timezone: string) =>
      history.push(getHubDetailsRoute(hubId, hubName, timezone)),
    ),
    /** The first set-up begins with the people who are told of alerts. A gateway and its sensors follow. */
    startSetup: useStable(() => history.push(ADMINS.SELECTION)),
    /** Asks first how the gateway is connected. */
    setupGateway: useStable(() => showPortal(SensorsOptionSheet, { ...toSetup, setupType: "GATEWAY" })),
  };
};
