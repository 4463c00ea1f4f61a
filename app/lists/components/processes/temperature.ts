import { t } from "../../../core/translator";

/** Rounds down to one decimal place: food is never shown warmer than it was measured. */
const roundDown = (value: number): number => Math.floor(Number((value * 10).toPrecision(12))) / 10;

/** The last temperature of a process. Servers send it as text or as a number, and 0 is a temperature, too. */
export const getLastTemperatureText = (
  lastValue: string | number | null | undefined,
  unit: string | null | undefined,
): string =>
  lastValue != null && lastValue !== "" ? `${roundDown(Number(lastValue))}${unit ?? ""}` : t("No temp");
