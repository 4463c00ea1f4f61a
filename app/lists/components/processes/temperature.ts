import { t } from "../../../core/translator";

/** To one decimal place, colder rather than warmer. */
const roundDown = (value: number): number => Math.floor(Number((value * 10).toPrecision(12))) / 10;

/** What was measured last on a process. Servers write it as text or as a number, and 0 is a temperature. */
export const getLastTemperatureText = (
  lastValue: string | number | null | undefined,
  unit: string | null | undefined,
): string =>
  lastValue != null && lastValue !== "" ? `${roundDown(Number(lastValue))}${unit ?? ""}` : t("No temp");
