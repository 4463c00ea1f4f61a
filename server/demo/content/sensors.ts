/*
 * Holds the sensor data of the demo: what sensors are installed in, where they measure, the
 * gateways and lights, and the rules for their readings. The parts refer to each other by name: a
 * zone names its template, and a rule names the zones it watches and the roles it tells. `zones`
 * is a constant literal, so its names become a type, and a rule for an unknown zone does not
 * compile.
 */
import { idOf } from "../../../app/core/uuid";
import { enums } from "../../../app/graphql/types/enums";
import type { RoleName } from "./people";

const { TEMPERATURE, BATTERY, HUMIDITY, DISCONNECT } = enums.SensorReadingTypeEnum;
const { FRIDGE, FREEZER, NONE } = enums.SimulationTypeEnum;

/**
 * These are seconds, whereas rules count in minutes: 30 minutes are 30 * MINUTE = 1800.
 */
export const MINUTE = 60;
export const HOUR = 3600;
export const DAY = 86_400;

/**
 * What sensors can be installed in, in the groups that people choose from. `unit` is a freezer, a fridge or something
 * else.
 */
export const templateGroups = [
  {
    name: "Kitchen",
    icon: "silverware-fork-knife",
    templates: [
      { name: "Walk-in cooler", unit: "FRIDGE" },
      { name: "Walk-in freezer", unit: "FREEZER" },
      { name: "Reach-in cooler", unit: "FRIDGE" },
      { name: "Prep table", unit: "FRIDGE" },
    ],
  },
  {
    name: "Bar",
    icon: "glass-cocktail",
    templates: [
      { name: "Bar cooler", unit: "FRIDGE" },
      { name: "Wine cabinet", unit: "OTHER" },
    ],
  },
  { name: "Storage", icon: "package-variant", templates: [{ name: "Dry storage", unit: "OTHER" }] },
  { name: "Custom", icon: "tune", templates: [{ name: "Custom unit", unit: "OTHER" }] },
] as const;

/**
 * Keyed by the `unit` of a template. The limits and times of FREEZER and FRIDGE are written out
 * again in "Freezer too warm" and "Fridge too warm" below, so a change belongs in both places.
 * OTHER has no limit: its `above` is null, which must not be read as 0.
 */
export const unitRules = {
  FREEZER: { simulation: FREEZER, above: -12, minutes: 60 },
  FRIDGE: { simulation: FRIDGE, above: 5, minutes: 30 },
  OTHER: { simulation: NONE, above: null, minutes: 0 },
} as const;

/** Degrees Celsius, as sensors measure. */
export const zones = [
  {
    name: "Walk-in cooler",
    celsius: 2.8,
    humidity: 78,
    battery: 92,
    simulation: FRIDGE,
    template: "Walk-in cooler",
  },
  {
    name: "Walk-in freezer",
    celsius: -20.1,
    humidity: 61,
    battery: 64,
    simulation: FREEZER,
    template: "Walk-in freezer",
  },
  {
    name: "Fish drawer",
    celsius: 0.6,
    humidity: 90,
    battery: 88,
    simulation: FRIDGE,
    template: "Reach-in cooler",
  },
  {
    name: "Salad station",
    celsius: 3.6,
    humidity: 83,
    battery: 71,
    simulation: NONE,
    template: "Prep table",
  },
  { name: "Dessert fridge", celsius: 3.3, humidity: 70, battery: 83, simulation: NONE, template: null },
  { name: "Bar fridge", celsius: 3.6, humidity: 66, battery: 95, simulation: NONE, template: "Bar cooler" },
  {
    name: "Wine cabinet",
    celsius: 12.5,
    humidity: 72,
    battery: 18,
    simulation: NONE,
    template: "Wine cabinet",
  },
  { name: "Patio cooler", celsius: 4.1, humidity: 60, battery: 40, simulation: NONE, template: null },
] as const;
/**
 * A union of the entries themselves, so `Zone["name"]` allows just the names above.
 */
export type Zone = (typeof zones)[number];

/** Bluetooth sensors that gateways can hear, but that nobody has added yet. */
export const nearby = [
  { hardwareId: "c0ffee10", signal: -62 },
  { hardwareId: "c0ffee27", signal: -84 },
] as const;

/**
 * A gateway has either a MAC address or a LoRa node id, so code has to look which one is there.
 */
export const gateways = [
  { name: "Kitchen gateway", macAddress: "5C:CF:7F:20:41:0A" },
  { name: "Bar gateway", macAddress: "5C:CF:7F:20:41:0B" },
  { name: "Cellar gateway", loRaNodeId: "00800000a0041c2e" },
] as const;

export const lights = [
  { name: "Kitchen light", devEUI: "A840420000000011" },
  { name: "Office light", devEUI: "A840420000000012" },
] as const;

/**
 * A rule can have null for `behavior`, `reading` and `unit` together. "Sensor silent" does, and
 * has only its 120 minutes to go by.
 */
interface DemoRule {
  readonly name: string;
  readonly readingType: number;
  readonly behavior: string | null;
  readonly reading: number | null;
  readonly unit: string | null;
  readonly minutes: number;
  readonly alertType?: "WARNING";
  /** Without zones it is a rule of the system, for all sensors. */
  readonly zones?: readonly Zone["name"][];
  /**
   * Left out by the same rules that leave out `zones`.
   */
  readonly tells?: readonly RoleName[];
}

/**
 * The id follows from the name alone, so a renamed scenario gets another id, and names have to be
 * unique.
 */
export const scenarioIdOf = (name: string) => idOf("scenario", name);

/**
 * The wine cabinet in `zones` is outside two of these limits: its humidity of 72 is above 65, and
 * its battery of 18 is below 20. The patio cooler is in no list of zones, so only the last two
 * rules cover it.
 */
export const scenarios: readonly DemoRule[] = [
  {
    name: "Fridge too warm",
    readingType: TEMPERATURE,
    behavior: "ABOVE",
    reading: 5,
    unit: "F",
    minutes: 30,
    zones: ["Walk-in cooler", "Fish drawer", "Salad station", "Dessert fridge", "Bar fridge"],
    tells: ["Chef", "General manager"],
  },
  {
    name: "Freezer too warm",
    readingType: TEMPERATURE,
    behavior: "ABOVE",
    reading: -12,
    unit: "F",
    minutes: 60,
    zones: ["Walk-in freezer"],
    tells: ["Chef", "General manager"],
  },
  {
    name: "Wine too damp",
    readingType: HUMIDITY,
    behavior: "ABOVE",
    reading: 65,
    unit: "PERCENT",
    minutes: 120,
    alertType: "WARNING",
    zones: ["Wine cabinet"],
    tells: ["General manager"],
  },
  { name: "Battery low", readingType: BATTERY, behavior: "LOW", reading: 20, unit: "PERCENT", minutes: 0 },
  { name: "Sensor silent", readingType: DISCONNECT, behavior: null, reading: null, unit: null, minutes: 120 },
];
