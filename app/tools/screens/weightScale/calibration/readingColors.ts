/*
 * Picks the theme colours for a weight during calibration, by its sign or by whether it is ready.
 */
import type { AppTheme } from "../../../../components";

export const getScaleReadingColor = ({ colors }: AppTheme, value: number): string => {
  if (value === 0) return colors.textMuted;
  return value > 0 ? colors.primary : colors.error;
};

/** Green once the standard weight lies on the scale. */
export const getStandardWeightColor = ({ colors }: AppTheme, value: number, ready: boolean): string => {
  // Zero stays muted even when `ready` is set.
  if (value === 0) return colors.textMuted;
  return ready ? colors.green700 : colors.gray700;
};
