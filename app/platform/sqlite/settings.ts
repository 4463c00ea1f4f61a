/**
 * Run on each opened file, in this order. Only a new file takes the page size. The exclusive lock comes before
 * the write-ahead log: the engine then keeps the log's index in its own memory, and reads lock nothing.
 */
export const OPENING_STATEMENTS = [
  "PRAGMA page_size = 16384",
  "PRAGMA locking_mode = EXCLUSIVE",
  "PRAGMA journal_mode = WAL",
  "PRAGMA foreign_keys = OFF",
  "PRAGMA temp_store = MEMORY",
  // The engine's own 2 MB hold only 125 pages of this size.
  "PRAGMA cache_size = -16000",
] as const;
