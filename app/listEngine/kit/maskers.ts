export type FieldValue = string | number | boolean | readonly unknown[] | null | undefined;

/** A minus sign stays where it leads, everything else that is not `allowed` goes. */
const keep =
  (allowed: RegExp) =>
  (value: FieldValue): string => {
    const text = String(value ?? "");
    return `${text.startsWith("-") ? "-" : ""}${text.replaceAll(allowed, "")}`;
  };

const keepDecimal = keep(/[^0-9.]/g);

/** What is left of an entry: a text that is a number already stays as it is. */
export const Maskers = {
  integer: keep(/[^0-9]/g),
  /** The first decimal point counts. */
  number: (value: FieldValue): string => {
    const [whole = "", ...parts] = keepDecimal(value).split(".");
    return parts.length === 0 ? whole : `${whole}.${parts.join("")}`;
  },
};
