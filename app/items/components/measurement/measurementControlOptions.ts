/*
 * Gives each measurement source its name, its icon and its place in the list of choices, so that
 * the controls agree on them.
 */
import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import { MEASUREMENT_CONTROL, type MeasurementSource } from "../../../listEngine/measurement";

const { MANUAL, PROBE, SENSOR } = MEASUREMENT_CONTROL;

/**
 * Builds the names at each call, so that they follow the current language.
 */
export const getSourceName = (source: MeasurementSource): string =>
  ({ [MANUAL]: t("Manual Input"), [PROBE]: t("Probe"), [SENSOR]: t("Sensor") })[source];

/** In the order in which they are offered. */
export const getMeasurementControlOptions = () =>
  [MANUAL, PROBE, SENSOR].map((source) => ({ key: source, value: source, label: getSourceName(source) }));

export const measurementControlConfig: Readonly<
  Record<MeasurementSource, { readonly icon: IconName; readonly disabledIcon?: IconName }>
> = {
  [MANUAL]: { icon: "calculator" },
  [PROBE]: { icon: "thermometer-probe" },
  [SENSOR]: { icon: "access-point", disabledIcon: "access-point-off" },
};

/**
 * Only the sensor has an icon of its own for the disabled state. A disabled manual source keeps
 * "calculator", while a disabled sensor gets "access-point-off".
 */
export const getSourceIcon = (source: MeasurementSource, isDisabled = false): IconName => {
  const { icon, disabledIcon = icon } = measurementControlConfig[source];
  return isDisabled ? disabledIcon : icon;
};
