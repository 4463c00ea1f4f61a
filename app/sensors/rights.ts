import type { State } from "../core/store/state";
import { t } from "../core/translator";
import { SensorsPermission } from "../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../state/auth/personAuth";

export const selectMayViewSensors = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.VIEW);

/** The right to add, replace and delete sensors, gateways and lights. */
export const selectMayAddDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES) || selectIsSensorAdmin(state);

/** Shown to people without that right. */
export const getAdminWarning = (): string => t("Sensors can only be setup by device admins.");

export const selectMayRenameDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.RENAME_DEVICES);

/** The right to change rules, who is told of alerts, and food simulation. */
export const selectMayEditAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.EDIT_ALERTS);

/** The right to turn alerts off and on again. */
export const selectMayTurnOffAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.TURN_OFF_ALERTS) || selectIsSensorAdmin(state);
