import type { TableRows } from "../../http";

/** What a first download brought, for its last entry in the log. */
export interface Profiler {
  readonly tables: Set<string>;
  /** What the server announced, and the milliseconds until it had counted. */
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
