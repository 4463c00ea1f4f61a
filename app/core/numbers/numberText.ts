/** Many keyboards and copied texts have a comma for the point. Beside a point, commas only divide the thousands. */
export const withDecimalPoint = (text: string): string =>
  text.includes(".") ? text : text.replaceAll(",", ".");

/**
 * The decimal number in a text: "12a.3.4" gives "12.34", and "3,5" gives "3.5". A minus sign counts only at the
 * beginning.
 */
export function sanitizeDecimal(text: string | number | null | undefined): string {
  const trimmed = String(text ?? "").trimStart();
  const [whole = "", ...places] = withDecimalPoint(trimmed)
    .replaceAll(/[^\d.]/g, "")
    .split(".");
  const number = places.length > 0 ? `${whole}.${places.join("")}` : whole;
  return trimmed.startsWith("-") ? `-${number}` : number;
}

export const sanitizeInteger = (text: string | number | null | undefined): string =>
  sanitizeDecimal(text).split(".")[0] ?? "";

export function removeNumberSign(text: string | number): string {
  const number = String(text);
  return number.startsWith("-") ? number.slice(1) : number;
}
