import type { SqlValue } from "../../platform/sqlite";
import { createSearchPattern } from "./searchPattern";

/** A piece of SQL with its bound values in text order. */
export interface Sql {
  readonly text: string;
  readonly values: readonly SqlValue[];
}

/** Takes a text into SQL as it is, so only names from declarations and constants may come here. */
export const raw = (text: string): Sql => ({ text, values: [] });

const isSql = (part: Sql | SqlValue): part is Sql =>
  typeof part === "object" && part !== null && "text" in part && "values" in part;

/** Pieces of SQL are merged; every other value is bound, so nothing from outside becomes statement text. */
export function sql(texts: TemplateStringsArray, ...parts: readonly (Sql | SqlValue)[]): Sql {
  let text = texts[0] ?? "";
  const values: SqlValue[] = [];
  parts.forEach((part, at) => {
    if (isSql(part)) {
      text += part.text;
      values.push(...part.values);
    } else {
      text += "?";
      values.push(part);
    }
    text += texts[at + 1] ?? "";
  });
  return { text, values };
}

/** The right side of IN for any number of values: one bound text, for which the engine still uses an index. */
export const anyOf = (values: readonly (string | number | null)[]): Sql =>
  sql`(SELECT value FROM json_each(${JSON.stringify(values)}))`;

type Conditions = readonly (Sql | null | undefined | false | "")[];

const joined = (conditions: Conditions, operator: string, none: string): Sql => {
  const given = conditions.filter((condition): condition is Sql => Boolean(condition));
  return given.length === 0
    ? raw(none)
    : {
        text: given.map(({ text }) => `(${text})`).join(operator),
        values: given.flatMap(({ values }) => values),
      };
};

/** All conditions have to hold. Missing ones are left out. */
export const allOf = (...conditions: Conditions): Sql => joined(conditions, " AND ", "1");
/** One condition has to hold. In brackets, since others may stand beside it. */
export const oneOf = (...conditions: Conditions): Sql => sql`(${joined(conditions, " OR ", "0")})`;

/** Finds a text as `matchesSearch` does: in any case, with or without its accents and double blanks. */
export const contains = (value: Sql, search: string): Sql => {
  const pattern = createSearchPattern(search);
  const searched = pattern.includes(" ") ? sql`replace(replace(${value}, '  ', ' '), '  ', ' ')` : value;
  return sql`${searched} GLOB ${pattern}`;
};
