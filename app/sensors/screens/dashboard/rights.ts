import type { State } from "../../../core/store/state";
import { SensorsPermission } from "../../../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../../../state/auth/personAuth";

export const selectCanViewSensors = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.VIEW);

/** Sensors, gateways and lights. */
export const selectCanAddDevices = (state: State): boolean =>
  selectIsSensorAdmin(state) || selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES);

export const selectCanEditAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.EDIT_ALERTS);
