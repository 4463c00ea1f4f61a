/** Whether the sensor also tells how warm food would be, which follows the air slowly. */
export const isSimulationOn = (simulation: string | null | undefined): boolean =>
  simulation != null && simulation !== "NONE";
