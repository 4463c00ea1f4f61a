/** The decimal number in a text: "12a.3.4" gives "12.34". A minus sign counts only at the beginning. */
export function sanitizeDecimal(text: string | number | null | undefined): string {
  const trimmed = String(text ?? "").trimStart();
  const [whole = "", ...places] = trimmed.replaceAll(/[^\d.]/g, "").split(".");
  const number = places.length > 0 ? `${whole}.${places.join("")}` : whole;
  return trimmed.startsWith("-") ? `-${number}` : number;
}

export const sanitizeInteger = (text: string | number | null | undefined): string =>
  sanitizeDecimal(text).split(".")[0] ?? "";

export function removeNumberSign(text: string | number): string {
  const number = String(text);
  return number.startsWith("-") ? number.slice(1) : number;
}
