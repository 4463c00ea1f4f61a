/** Whether the sensor also tells how warm food would be, which follows the air slowly. */
export const isSimulationOn = (simulation: string | null | undefined): boolean =>
  simulation != null && simulation !== "NONE";

/** What a rule goes by at this sensor. A rule on food also watches sensors that don't simulate any, there by the air. */
export const getWatchedType = <Type extends string | null | undefined>(
  readingType: Type,
  simulation: string | null | undefined,
): Type | "TEMPERATURE" =>
  readingType === "TEMPERATURE_SIMULATED" && !isSimulationOn(simulation) ? "TEMPERATURE" : readingType;
