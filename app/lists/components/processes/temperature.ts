import { t } from "../../../core/translator";

/** To one decimal place, colder rather than warmer. */
const roundDown = (value: number): number => Math.floor(Number((value * 10).toPrecision(12))) / 10;

/** What was measured last on a process. */
export const getLastTemperatureText = (
  lastValue: string | null | undefined,
  unit: string | null | undefined,
): string => (lastValue ? `${roundDown(Number(lastValue))}${unit ?? ""}` : t("No temp"));
