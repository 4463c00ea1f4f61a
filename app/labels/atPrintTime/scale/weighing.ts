import { t } from "../../../core/translator";
import type { AtPrintTimeState } from "../state/AtPrintTimeState";
import type { AtPrintTimeInput } from "../state/inputs";
import { type WeightScale, WeightScaleMode } from "./WeightScaleProvider";

// Rules on when a weight counts, and what people have to do until it does.

const isBelowZero = ({ grossWeight }: WeightScale): boolean => (grossWeight?.value ?? 0) < 0;

const getZeroHint = () => `${t("Invalid weight")} - ${t("Please zero the scale")}`;

/** The reason why the scale gives no weight, if there is one. */
export function getScaleHint(scale: WeightScale): string | undefined {
  const { connected, isOutOfRange, reading, hasCleared, netWeight } = scale;
  if (!connected) return t("Please connect scale");
  if (isOutOfRange) return t("The scale cannot weigh this");
  if (!reading?.isStable) return t("Stabilizing...");
  if (isBelowZero(scale)) return getZeroHint();
  if (!hasCleared) return t("Remove product from scale");
  return netWeight && netWeight.value > 0 ? undefined : t("Place product on scale");
}

/** The reason why the container can't be weighed, if there is one. */
export function getTareHint(scale: WeightScale): string | undefined {
  const { connected, isOutOfRange, reading, netWeight } = scale;
  if (!connected || isOutOfRange) return getScaleHint(scale);
  if (!netWeight?.value) return t("Place empty container on scale");
  return reading?.isStable && !isBelowZero(scale) ? undefined : getScaleHint(scale);
}

/** The weight in the form for the label. Empty until there is one that counts. */
export function findWeight(
  scale: WeightScale,
  { unit, precision }: NonNullable<AtPrintTimeInput["weightScaleConfig"]>,
): string {
  if (scale.mode === WeightScaleMode.ManualTare || getScaleHint(scale)) return "";
  const weight = scale.netWeight?.as(unit.toLowerCase()).format(precision) ?? "";
  return Number(weight) > 0 ? weight : "";
}

/**
 * The reason why labels with a weight from the scale can't be printed. Without a scale there is none, since people type
 * the weight.
 */
export function findWeightProblem(
  scale: WeightScale,
  { inputs }: Pick<AtPrintTimeState, "inputs">,
): string | undefined {
  if (!scale.connected || scale.scaleEnabledItems.length === 0) return undefined;
  if (scale.mode === WeightScaleMode.ManualTare) return getTareHint(scale) ?? t("Record tare");
  if (isBelowZero(scale)) return getZeroHint();
  if (!scale.hasCleared) return t("Remove product from scale");
  const isMissing = scale.scaleEnabledItems.some((id) => inputs[id]?.value === "");
  return isMissing ? (getScaleHint(scale) ?? t("Place product on scale")) : undefined;
}
