import { parseNumber } from "../../core/numbers/numberText";
import { now } from "../../core/time";
import type { BarcodeParts } from "../document/template";
import type { ItemValue } from "../document/values";
import type { Deriver } from "./Deriver";
import { addSeconds, readSeconds } from "./durations";
import { toProductCode } from "./price";
import type { RenderContext } from "./RenderContext";
import { toText } from "./texts";

export const CALCULATED_FROM_PRICE = "calculatedFromPrice";
const CODES = ["manufacturerCode", "numberSystem", "productCode"] as const;

/** A text is the code itself, also where it looks like a formula. */
function getBarcodeValue(source: unknown, format: unknown, renderContext: RenderContext): ItemValue {
  const symbology = typeof format === "string" ? { format } : {};
  if (typeof source !== "object" || source === null) return { value: source ?? undefined, ...symbology };
  const parts: BarcodeParts = source;
  const { manufacturerCode, numberSystem, productCode, productCodeSource } = parts;
  const value = {
    manufacturerCode: toText(renderContext.tryEvaluate(manufacturerCode)),
    numberSystem: toText(renderContext.tryEvaluate(numberSystem)),
    productCode:
      productCodeSource === CALCULATED_FROM_PRICE
        ? toProductCode(renderContext.getPrice())
        : toText(renderContext.tryEvaluate(productCode)),
    productCodeSource,
  };
  // No code if a formula in it has failed: with zeros in place of the missing digits, it would be that of another
  // product.
  const isUntold = CODES.some((code) => parts[code] && !value[code]);
  return isUntold ? symbology : { value, ...symbology };
}

export const deriveBarcodeValue: Deriver = (_document, id, { template }, renderContext) =>
  getBarcodeValue(template[id]?.input, template[id]?.format, renderContext);

export const deriveBarcodeFieldValue: Deriver = ({ tags }, id, { template, label }, renderContext) => {
  const tag = String(template[id]?.tag);
  const source = label.templateVars?.fields?.barcode?.[tag] ?? tags?.barcode?.[tag];
  return getBarcodeValue(source, template[id]?.format, renderContext);
};

export const deriveQRCodeFieldValue: Deriver = (_document, id, { template, label }) => ({
  value: label.templateVars?.fields?.qrcode?.[String(template[id]?.tag)],
});

/** A QR code's text, or a picture's markup: as the template has it. */
export const deriveInputValue: Deriver = (_document, id, { template }) => ({ value: template[id]?.input });

export const deriveSvgFieldValue: Deriver = (_document, id, { label }) => ({
  value: label.templateVars?.fields?.svg?.[id],
});

/** Whether the condition of a picture says that it is not wanted. */
function getIsHidden(condition: unknown, renderContext: RenderContext): boolean {
  if (condition === undefined || condition === null || condition === "") return false;
  const result = renderContext.tryEvaluate(condition);
  if (typeof result !== "string") return !result;
  const text = result.trim().toLowerCase();
  return text === "" || text === "false" || text === "null" || parseNumber(text) === 0;
}

export const deriveImageValue: Deriver = (_document, id, { template }, renderContext) => ({
  value: template[id]?.imageData,
  isHidden: getIsHidden(template[id]?.condition, renderContext),
});

export const deriveImageFieldValue: Deriver = (_document, id, { template, label }, renderContext) => ({
  value: label.templateVars?.fields?.image?.[id]?.imageData,
  isHidden: getIsHidden(template[id]?.condition, renderContext),
});

const SUNDAY = 7;
const ALL_WEEKDAYS = [1, 2, 3, 4, 5, 6, SUNDAY];

/** The weekdays to mark, Monday first: the one on which a duration ends, or those that the template marks. */
export const deriveBurnoutValue: Deriver = ({ layout }, id, { template, label, time = now() }) => {
  const duration = label.templateVars?.fields?.duration?.[String(template[id]?.durationTag)];
  const seconds = readSeconds(duration);
  if (seconds !== undefined) return { value: [addSeconds(time, seconds).day() || SUNDAY] };
  const marked = layout.items[id]?.value;
  return { value: marked?.length ? marked : ALL_WEEKDAYS };
};
