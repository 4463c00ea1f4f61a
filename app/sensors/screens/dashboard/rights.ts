/*
 * Selectors that tell from the store's state what the user may do with sensors, and the warning
 * for those who may not add devices.
 */
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { SensorsPermission } from "../../../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../../../state/auth/personAuth";

export const selectCanViewSensors = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.VIEW);

/** Sensors, gateways and lights. */
export const selectCanAddDevices = (state: State): boolean =>
  selectIsSensorAdmin(state) || selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES);

/** For everybody else. */
export const getAdminWarning = (): string => t("Sensors can only be setup by device admins.");

/**
 * Asks for this one permission; the admin check in `selectCanAddDevices` isn't made here.
 */
export const selectCanEditAlerts = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.EDIT_ALERTS);
