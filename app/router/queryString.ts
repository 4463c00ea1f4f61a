export type QueryValue = string | number | boolean | readonly (string | number | boolean)[];
export type QueryValues = Readonly<Record<string, QueryValue | null | undefined>>;

/** A text becomes a number only if that number is written in the same way: "007" and long ids stay texts. */
const read = (text: string): string | number | boolean => {
  if (text === "true" || text === "false") return text === "true";
  const number = Number(text);
  return text !== "" && String(number) === text && Number.isFinite(number) ? number : text;
};

/** Reads a query such as "?a=1&b[]=x&b[]=y". */
export function parseQuery(search: string | null | undefined): Readonly<Record<string, QueryValue>> {
  const values: Record<string, QueryValue> = {};
  for (const [key, text] of new URLSearchParams(search ?? "")) {
    if (!key.endsWith("[]")) {
      values[key] = read(text);
      continue;
    }
    const name = key.slice(0, -2);
    const known = values[name];
    values[name] = [...(Array.isArray(known) ? known : []), read(text)];
  }
  return values;
}

/** Also encodes characters that `encodeURIComponent` leaves alone, since some programs would end the address there. */
const encode = (value: unknown): string =>
  encodeURIComponent(String(value)).replace(
    /[!'()*]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );

/**
 * Writes a query without its question mark, and without null and undefined values. Sorted by default, so that the same
 * values always give the same route.
 */
export const stringifyQuery = (values: QueryValues, { sort = true } = {}): string => {
  const entries = Object.entries(values);
  return (sort ? entries.toSorted(([one], [other]) => (one < other ? -1 : 1)) : entries)
    .flatMap(([key, value]) => {
      if (value == null) return [];
      const name = encode(key);
      return Array.isArray(value)
        ? value.map((one) => `${name}[]=${encode(one)}`)
        : [`${name}=${encode(value)}`];
    })
    .join("&");
};
