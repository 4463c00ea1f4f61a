/*
 * Turns a sensor, its template and its food simulation into the groups, texts and choice values
 * that the settings show. Choices travel as plain strings: a template as its id or "OTHER", a
 * simulation as two words joined by a space, which `readSimulation` takes apart again. The two
 * dialog functions read those same strings to pick the warning that people confirm before a
 * change. Nothing here changes a sensor; the functions only derive values from what they are
 * given.
 */
import { compareNaturally } from "../../../../core/text/naturalOrder";
import { t } from "../../../../core/translator";
import type { TemperatureScale } from "../../../constants";
import { isSimulationOn } from "../../../simulation";
import { getUnitForReadingType, getValueForReadingType } from "../../../units";
import type { Sensor } from "../rules/rules";
import { getSimulationOptions } from "./choices";
import type { TemplateOption } from "./records";

type Missing = null | undefined;

interface DeviceGroup {
  readonly unitType: string;
  readonly data: readonly Sensor[];
}

/**
 * The fallback covers every unit type but the two named ones, so the "OTHER" group below needs no
 * case of its own.
 */
export const getSectionTitle = (unitType: string): string => {
  if (unitType === "FREEZER") return t("Freezers");
  return unitType === "FRIDGE" ? t("Refrigerators") : t("Others");
};

/** Groups sensors by the kind of unit that they are in. */
export const getSensorDevicesGroups = (sensors: readonly Sensor[]): readonly DeviceGroup[] =>
  ["FREEZER", "FRIDGE", "OTHER"]
    .map((unitType) => ({
      unitType,
      data: sensors.filter(({ sensorTemplate }) => (sensorTemplate?.unitType ?? "OTHER") === unitType),
    }))
    .filter(({ data }) => data.length > 0);

/** The last readings in one text: "41°F | 60%". */
export const getLastReading = (readings: Sensor["readings"], scale: TemperatureScale): string => {
  // The fixed list puts temperature first, whatever the order of the readings. A type without a
  // value gives an empty array, which `flatMap` drops, so a sensor with only a humidity of 60
  // shows "60%" without a separator.
  const values = ["TEMPERATURE", "HUMIDITY"].flatMap((readingType) => {
    const reading = readings?.find(({ type }) => type === readingType);
    const value = getValueForReadingType(reading?.value, readingType, scale);
    return value === null ? [] : `${value}${getUnitForReadingType(readingType, scale)}`;
  });
  return values.length > 0 ? values.join(" | ") : t("None");
};

/** The value for a sensor without a template. */
const OTHER = "OTHER";

/** Leaves out templates that are for one place only, but for the sensor's own one. */
export const getFilteredSensorTemplateOptions = (
  options: readonly TemplateOption[],
  currentId: string | Missing,
): readonly { readonly label: string; readonly value: string }[] =>
  [
    ...options.filter(({ id, sensorZone }) => !sensorZone?.device || id === currentId),
    ...(currentId == null ? [{ label: t("Other"), value: OTHER }] : []),
  ].toSorted((one, other) => compareNaturally(one.label, other.label));

/**
 * Has to fall back to the same value as the extra "Other" option above. That option exists just
 * when the sensor has no template id, so such a sensor still finds its own choice in the list.
 */
export const getTemplateValue = ({ sensorTemplate }: Sensor): string => sensorTemplate?.id ?? OTHER;

/**
 * Fits sensors as well as templates, so the two can be compared by `getSimulationValue`.
 */
interface Simulated {
  readonly simulation?: string | Missing;
  readonly simulationSensitivity?: string | Missing;
}

/** The kind of simulation and its sensitivity as one value, since people choose both at once. */
export const getSimulationValue = ({ simulation, simulationSensitivity }: Simulated): string =>
  `${simulation ?? "NONE"} ${simulationSensitivity ?? "NONE"}`;

/** Separates a value of `getSimulationValue`. */
export const readSimulation = (value: string) => {
  // Works because neither part contains a space. A sensor without any simulation has the value
  // "NONE NONE", which gives "NONE" for both parts.
  const [simulation, simulationSensitivity] = value.split(" ");
  // The cast checks nothing at run time, so callers have to pass a string in the form that
  // `getSimulationValue` builds.
  return { simulation, simulationSensitivity } as {
    readonly simulation: NonNullable<Sensor["simulation"]>;
    readonly simulationSensitivity: NonNullable<Sensor["simulationSensitivity"]>;
  };
};

export const getSimulation = (sensor: Simulated): string => {
  const options = getSimulationOptions();
  // A pair that none of the options has is shown with the label of the first option, so the order
  // of the options matters here.
  const chosen = options.find(({ value }) => value === getSimulationValue(sensor)) ?? options[0];
  return chosen?.label ?? "";
};

export const getHasSimulatedScenario = ({ scenarios }: Sensor): boolean =>
  scenarios.some(({ readingType }) => readingType === "TEMPERATURE_SIMULATED");

/**
 * Each entry of `content` is a text of its own: one is shown plain, several get bullets.
 */
export interface Warning {
  readonly title: string;
  readonly content: readonly string[];
}

/**
 * Only the word before the space decides which warning is given. A change of the sensitivity alone
 * gets the same text as a change of the kind.
 */
export const getSimulationDialogProps = (simulationValue: string): Warning =>
  isSimulationOn(simulationValue.split(" ")[0])
    ? {
        title: t("Food Simulation Changes"),
        content: [
          t(
            "Changes to Food Simulation settings will end active sensor alerts and silence new sensor alerts for 6 hours as the new simulation is calibrated.",
          ),
        ],
      }
    : {
        title: t("Removing Food Simulation Setting"),
        content: [
          t(
            "Removing Food Simulation settings by switching to only monitor ambient air will end any active sensor alerts for simulated temperatures.",
          ),
        ],
      };

/** The warning before the template changes. Another template may also turn food simulation on or off. */
export const getTemplateDialogProps = (template: Simulated, sensor: Simulated): Warning => {
  const ofTemplate = t(
    "Changes to Sensor Templates will end active sensor alerts and reset the timer for new alerts. New alerts will not be triggered until the new conditions are met.",
  );
  // Both sides go through the same function, so a missing field and "NONE" count as equal. An
  // empty template and a sensor without simulation are both "NONE NONE" and get the plain template
  // warning. If they differ, the simulation text comes first and follows the new template's value,
  // not the sensor's old one.
  const simulation = getSimulationValue(template);
  return simulation === getSimulationValue(sensor)
    ? { title: t("Template Change Warning"), content: [ofTemplate] }
    : {
        title: t("Template & Food Simulation Changes"),
        content: [...getSimulationDialogProps(simulation).content, ofTemplate],
      };
};
