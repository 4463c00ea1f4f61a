/*
 * Gives each type of input its first, empty value and later turns the stored value into what
 * formulas and labels read. The two switches depend on each other: the casts in resolveInputValue
 * rely on the stored value having the shape that its type starts with, such as a list, a date or a
 * text. A type that neither of them names starts as null and reads as an empty string.
 */
import { toPlainNumber } from "../../../core/numbers/numberText";
import { type DateTime, now } from "../../../core/time";
import { ItemType } from "../../../rendering/document/ItemType";
import type { ItemSettings } from "../../../rendering/document/template";
import { formatLabelDate } from "../../../rendering/fonts/inLabelLanguage";
import type { RenderContext } from "../../../rendering/values/RenderContext";
import { type DurationDateFields, getDayOfLabel, getDurationDateInputFields } from "./durationDate";
import type { AtPrintTimeInput, ChosenOption, InputValue } from "./inputs";

// The first value of an input, and the value that labels get from it.

const defaultFormat = "dddd, MMMM D YYYY, h:mm a";

export function getEmptyValuesByItemType(
  type: AtPrintTimeInput["type"],
  settings: ItemSettings,
  renderContext: RenderContext,
): InputValue {
  switch (type) {
    case ItemType.MultiSelectInput:
      return [];
    case ItemType.DateTimeInput:
      return now();
    case ItemType.DurationDate:
      // The only case that needs the settings and the variables.
      return getDurationDateInputFields(settings, renderContext);
    case ItemType.TextInput:
    case ItemType.NumberInput:
    case ItemType.WeightInput:
    case ItemType.NetWeightInput:
    case ItemType.SelectInput:
      return "";
    default:
      return null;
  }
}

type Resolved = string | number | readonly string[];

/** The value as formulas read it, and the label with this id. */
export function resolveInputValue(
  { type, value, isChanged = false, dateTimeConfig }: AtPrintTimeInput,
  labelId = "",
): Resolved {
  switch (type) {
    case ItemType.TextInput:
      return value as string;
    case ItemType.NumberInput:
    case ItemType.WeightInput:
    case ItemType.NetWeightInput:
      // Unreadable text becomes an empty string, which getItemValue passes on without converting
      // units.
      return toPlainNumber(value as string) ?? "";
    case ItemType.MultiSelectInput:
      return (value as readonly ChosenOption[]).map((option) => option.value);
    case ItemType.DateTimeInput:
      // An empty format falls back to the default too, hence || and not ??.
      return value ? formatLabelDate(value as DateTime, dateTimeConfig?.format || defaultFormat) : "";
    case ItemType.DurationDate:
      // The label's id counts only here, so one input can give different labels different values.
      // Without a value the result is the number 0, not an empty string.
      return value ? getDayOfLabel(value as DurationDateFields, labelId, isChanged) : 0;
    default:
      return "";
  }
}

/**
 * Null, as the first value of other types, doesn't count as empty here.
 */
export const isEmptyValue = (value: InputValue): boolean =>
  value === "" || (Array.isArray(value) && value.length === 0);
