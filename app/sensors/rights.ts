import type { State } from "../core/store/state";
import { SensorsPermission } from "../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../state/auth/personAuth";

/** Adding, replacing and deleting sensors and gateways. */
export const selectMayAddDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES) || selectIsSensorAdmin(state);

export const selectMayRenameDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.RENAME_DEVICES);

/** The rules of sensors, who is told, and food simulation. */
export const selectMayEditAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.EDIT_ALERTS);
