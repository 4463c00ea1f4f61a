import type { TableRows } from "../../http";

/** What the log tells at the end of the first download. */
export interface Profiler {
  readonly tables: Set<string>;
  /** The server's announcement, and how many milliseconds it took to count. */
  summary?: { readonly data: Readonly<Record<string, unknown>>; readonly dt: number };
}

export const createProfiler = (): Profiler => ({ tables: new Set() });

export const addToProfiler = ({ tables }: Profiler, page: readonly TableRows[]): void =>
  page.forEach(({ table }) => tables.add(table));

export const getCondensedProfilerOutput = ({ tables, summary }: Profiler): string =>
  JSON.stringify({
    tables: [...tables].map((table) => ({ table, count: summary?.data[table] ?? null })),
    summary: { dt: summary?.dt },
  });
