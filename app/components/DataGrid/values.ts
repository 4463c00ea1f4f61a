import { toPlainNumber, withOurDigits } from "../../core/numbers/numberText";
import { findByWords } from "../../core/text/search";
import { fromSeconds, getTimeToUsingDefaultConfig } from "../../core/time";
import type { DataGridColumn, GridRow, SelectOption } from "./types";

/** What a typed text means to a cell; undefined changes nothing. */
export const parseInput = (type: DataGridColumn["type"], text: string): string | number | undefined => {
  if (type !== "number" && type !== "integer") return text;
  const typed = withOurDigits(text).replaceAll(/[^\d.,'’\s-]/g, "");
  // In a whole number, a mark before three digits can only divide its thousands.
  const number = type === "integer" ? typed.replaceAll(/[.,](?=\d{3}(?!\d))/g, "") : typed;
  // A number ends before what can't belong to it: "3-4" is 3. But "1,250" may be either of two, and is none.
  const value = Number.parseFloat(toPlainNumber(number) ?? (/\d[,'’\s]+\d/.test(number) ? "0" : number));
  if (Number.isNaN(value)) return text.trim() === "" ? 0 : undefined;
  return type === "integer" ? Math.trunc(value) : value;
};

const toOption = (option: SelectOption) =>
  typeof option === "string" ? { value: option, label: option } : option;

const textOf = (value: unknown): string =>
  typeof value === "string" || typeof value === "number" || typeof value === "boolean" ? String(value) : "";

/** The label of a select's value. One that no option carries shows as it is. */
export const getLabel = (
  { options = [], displayLookup }: Pick<DataGridColumn, "options" | "displayLookup">,
  value: unknown,
): string =>
  (displayLookup
    ? displayLookup[textOf(value)]
    : options.map(toOption).find((option) => option.value === value)?.label) ?? textOf(value);

export const filterOptions = (options: readonly SelectOption[], search: string) =>
  findByWords(options.map(toOption), ({ label }) => label, search);

/** The instant that a cell holds: unix seconds or a date. */
export const toInstant = (value: unknown) => {
  if (typeof value === "number") return fromSeconds(value);
  return value instanceof Date ? fromSeconds(value.getTime() / 1000) : null;
};

/** A text as it is, a time by how long ago it was. */
export const getTimeText = (value: unknown): string => {
  if (!value) return "";
  const instant = toInstant(value);
  return instant ? getTimeToUsingDefaultConfig(instant) : textOf(value);
};

export const getShownText = (column: DataGridColumn, row: GridRow): string => {
  const value = row[column.key];
  if (column.type === "select") return getLabel(column, value);
  const shown = column.transform ? column.transform(value, row) : value;
  return column.type === "datetime" ? getTimeText(shown) : textOf(shown);
};
