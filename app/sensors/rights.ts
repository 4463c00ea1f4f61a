import type { State } from "../core/store/state";
import { SensorsPermission } from "../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../state/auth/personAuth";

export const selectMayAddGateways = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.ADD_OR_REPLACE_DEVICES);

export const selectMayAddSensors = (state: State): boolean =>
  selectMayAddGateways(state) || selectIsSensorAdmin(state);

export const selectMayRenameDevices = (state: State): boolean =>
  selectHasSensorsPermission(state, SensorsPermission.RENAME_DEVICES);
