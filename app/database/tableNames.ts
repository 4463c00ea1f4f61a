// Table names are found by searching the SQL. That is enough for the application's own statements, which contain no
// values and use no views.

/** The tables that a statement reads. There may also be names that are no tables. */
export const findReadTables = (sql: string): readonly string[] => [
  ...new Set(Array.from(sql.matchAll(/\b(?:FROM|JOIN)\s+"?(\w+)\b(?!\()/gi), ([, name = ""]) => name)),
];

/** The table that a statement writes, or undefined if it only reads. */
export const findWrittenTable = (sql: string): string | undefined =>
  /\b(?:INTO|UPDATE(?:\s+OR\s+\w+)?|DELETE\s+FROM)\s+"?(\w+)/i.exec(sql)?.[1];
