import type { State } from "../core/store/state";
import { t } from "../core/translator";
import { SensorsPermission } from "../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../state/auth/personAuth";

export const selectMayViewSensors = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.VIEW);

/** Adding, replacing and deleting sensors, gateways and lights. */
export const selectMayAddDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES) || selectIsSensorAdmin(state);

/** For everybody else. */
export const getAdminWarning = (): string => t("Sensors can only be setup by device admins.");

export const selectMayRenameDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.RENAME_DEVICES);

/** The rules of sensors, who is told, and food simulation. */
export const selectMayEditAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.EDIT_ALERTS);

/** And on again. */
export const selectMayTurnOffAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.TURN_OFF_ALERTS) || selectIsSensorAdmin(state);
