import type { IconName } from "../../components";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import {
  parseTemperatureString,
  temperatureConverter,
  UNIT_TYPES,
  unitTypesEnums,
} from "../../listEngine/measurement";
import { hex2Str } from "../../peripherals/hexText";
import { bluetoothLowEnergy } from "../../platform/bluetoothLowEnergy";
import {
  PROBE_MEASUREMENT_TYPE,
  type ProbeMeasurementType,
  TOTAL_MULTIPOINT_COUNT,
} from "../probes/constants";
import type { ProbeDeviceConfig, ProbeValue } from "../probes/Probe";
import { isBLEPoweredOn, selectBleLocationStatus, selectBleStatus } from "../state/ble";
import { selectAwaitsOtherFood, selectProbeIsStable } from "../state/probeRules";
import {
  currentItemSelector,
  currentTempSelector,
  currentTPMSelector,
  getProbeValueForInteraction,
  selectCurrentProbe,
  selectCurrentTemperatureType,
  selectHasFoundProbe,
  selectIsTemperatureRecordInProgress,
  selectJCurve,
  selectMultipointCheckCount,
  selectProbeFlagTypes,
  selectProbeMeasurementType,
} from "../state/probeSelectors";

// What people are told about their probe, and what to do next.

export interface ProbeStatus {
  readonly hasProbe: boolean;
  readonly info: ProbeDeviceConfig["info"] | undefined;
  readonly serial: string;
  readonly temperature: ProbeValue | null;
  readonly tpm: ProbeValue | undefined;
  /** The flag of a probe that says by itself when it has measured. */
  readonly flag: ProbeValue | undefined;
  readonly isBusy: boolean;
  readonly measurementType: ProbeMeasurementType;
  readonly currentTemperatureType: string;
  readonly isStable: boolean;
  readonly multipointCheckCount: number;
  /** A value was recorded, and the probe has to go into other food before the next one. */
  readonly awaitsChange: boolean;
  readonly awaitsJCurve: boolean;
  readonly isRecordInProgress: boolean;
  /** See `selectObstacle`. */
  readonly obstacle: string | undefined;
  /** No search finds a probe before people have chosen it in the browser's own dialog. */
  readonly mustBeChosen: boolean;
}

/** Has no nested objects, so that selectors can compare it. */
export const selectProbeStatus = (state: State): ProbeStatus => {
  const { deviceUuid, device } = selectCurrentProbe(state);
  const flag = getProbeValueForInteraction(state, "FLAG");
  return {
    hasProbe: Boolean(deviceUuid),
    info: device?.info,
    serial: hex2Str(String(getProbeValueForInteraction(state, "SERIAL") ?? "")),
    temperature: currentTempSelector(state),
    tpm: currentTPMSelector(state),
    flag,
    isBusy: flag !== undefined && flag === selectProbeFlagTypes(state).BUSY,
    measurementType: selectProbeMeasurementType(state),
    currentTemperatureType: selectCurrentTemperatureType(state),
    isStable: selectProbeIsStable(state),
    multipointCheckCount: selectMultipointCheckCount(state),
    // Whoever only looks at the temperature has no use for it.
    awaitsChange: Boolean(currentItemSelector(state)) && selectAwaitsOtherFood(state),
    awaitsJCurve: selectJCurve(state) !== null,
    isRecordInProgress: selectIsTemperatureRecordInProgress(state),
    obstacle: selectObstacle(state),
    mustBeChosen:
      bluetoothLowEnergy.choose !== undefined && isBLEPoweredOn(state) && !selectHasFoundProbe(state),
  };
};

type Unit = string | null | undefined;

const isNumber = (reading: ProbeValue | null): reading is ProbeValue =>
  reading !== null && !Number.isNaN(parseTemperatureString(reading).value);
const isAsleep = (reading: ProbeValue | null): boolean => String(reading ?? "").includes("sleep");

export const isProbeReadingNotAvailable = (status: ProbeStatus): boolean => {
  const { hasProbe, info, flag, temperature, tpm } = status;
  if (!hasProbe || (info?.withCustomStabilization && flag === undefined)) return true;
  return !temperature && tpm === undefined;
};

interface Header {
  readonly text: string;
  readonly icon: IconName;
  readonly color: "textMuted" | "primary" | "error";
}

export const getHeader = (status: ProbeStatus): Header => {
  const { hasProbe, temperature, info, serial } = status;
  if (!hasProbe) return { text: t("Probe not connected"), icon: "bluetooth-off", color: "textMuted" };
  if (isProbeReadingNotAvailable(status))
    return { text: t("Connecting..."), icon: "bluetooth", color: "primary" };
  if (temperature === null || isNumber(temperature))
    return { text: `${info?.name ?? ""} ${serial}`, icon: "bluetooth", color: "primary" };
  if (isAsleep(temperature)) return { text: t("Probe sleeping"), icon: "sleep", color: "primary" };
  return { text: t("Probe: Low Battery"), icon: "battery-alert", color: "error" };
};

interface Shown {
  readonly value?: number;
  readonly unit: Unit;
}

/** The value in the unit of the item. */
export const getShownValue = (status: ProbeStatus, unit: Unit): Shown => {
  const { hasProbe, info, isBusy, tpm, temperature, currentTemperatureType } = status;
  if (unit === UNIT_TYPES.TPM) {
    const value = Number(tpm);
    // With a weak battery the probe gives no number.
    const isShown = Number.isFinite(value) && (!info?.withCustomStabilization || isBusy);
    return isShown ? { value, unit } : { unit };
  }
  if (!hasProbe || !isNumber(temperature)) return { unit };
  const shownUnit = unit && Object.hasOwn(unitTypesEnums, unit) ? unit : currentTemperatureType;
  return { value: temperatureConverter(temperature, shownUnit), unit: shownUnit };
};

interface Prompt {
  readonly text: string;
  /** What else may be the reason. */
  readonly hint?: string;
  /** The button that opens the browser's dialog belongs here. */
  readonly mustBeChosen?: boolean;
  /** Whether the probe is settling. The time from "runs" to "ended" is logged. */
  readonly stabilization?: "runs" | "ended";
}

const getOilPrompt = ({ measurementType, info, isBusy }: ProbeStatus): string => {
  if (measurementType !== PROBE_MEASUREMENT_TYPE.OIL) return t("Use oil probe");
  return !info?.withCustomStabilization || isBusy ? t("Recording") : t("Press play button on probe");
};

/** Says what the person has to do next. */
export const getPrompt = (status: ProbeStatus, unit: Unit): Prompt => {
  const { temperature, awaitsChange, awaitsJCurve, isStable, multipointCheckCount } = status;
  // The blank keeps the height of the line.
  if (status.isRecordInProgress) return { text: " ", stabilization: "ended" };
  if (unit === UNIT_TYPES.PH) return { text: t("PH NOT SUPPORTED") };
  if (!status.hasProbe) {
    const text = t("TURN ON PROBE");
    if (status.mustBeChosen) return { text, mustBeChosen: true };
    return { text, hint: status.obstacle ?? t("Another tablet may be connected to it.") };
  }
  if (isProbeReadingNotAvailable(status)) return { text: t("TURN ON PROBE") };
  if (unit === UNIT_TYPES.TPM) return { text: getOilPrompt(status) };
  if (status.measurementType !== PROBE_MEASUREMENT_TYPE.TEMPERATURE)
    return { text: t("Use temperature probe") };
  if (!isNumber(temperature)) return { text: isAsleep(temperature) ? t("WAKE PROBE") : t("CHECK PROBE") };
  if (awaitsChange) return { text: awaitsJCurve ? t("INSERT PROBE") : t("REMOVE PROBE") };
  if (isStable) return { text: t("PRESS BUTTON TO RECORD"), stabilization: "ended" };
  if (multipointCheckCount === 0) return { text: t("STABILIZING"), stabilization: "runs" };
  return {
    text: t("Recorded %{progressCount} of %{totalCount}", {
      progressCount: multipointCheckCount,
      totalCount: TOTAL_MULTIPOINT_COUNT,
    }),
  };
};

/** The reason why no probe can be found, such as Bluetooth that is off. */
export const selectObstacle = (state: State): string | undefined => {
  const status = selectBleStatus(state);
  if (status === "BLE_POWERED_OFF") return t("Bluetooth appears to be off on this device.");
  if (status === "BLE_PERMISSION_DENIED") return t("Allow Bluetooth and location in the system's settings.");
  // On phones this also means that people have not allowed Bluetooth.
  if (status === "BLE_UNAVAILABLE")
    return t("Bluetooth appears to be unavailable on this device, or is not allowed in its settings.");
  if (status === "BLE_UNSUPPORTED") return t("Bluetooth appears to be unavailable on this device.");
  return (
    selectBleLocationStatus(state) &&
    t("Turn on location in the system's settings to find Bluetooth devices.")
  );
};
