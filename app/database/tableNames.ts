// The words of the application's own statements are enough: they hold no values, and no view hides a table.

/** The tables of which a statement reads rows. A name that is no table can be among them. */
export const findReadTables = (sql: string): readonly string[] => [
  ...new Set(Array.from(sql.matchAll(/\b(?:FROM|JOIN)\s+"?(\w+)\b(?!\()/gi), ([, name = ""]) => name)),
];

/** The table whose rows a statement writes. None for one that only reads. */
export const findWrittenTable = (sql: string): string | undefined =>
  /\b(?:INTO|UPDATE(?:\s+OR\s+\w+)?|DELETE\s+FROM)\s+"?(\w+)/i.exec(sql)?.[1];
