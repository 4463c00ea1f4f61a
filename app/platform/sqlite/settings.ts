/**
 * Run on each opened file as one text, in this order. The exclusive lock comes before the write-ahead log: the engine
 * then keeps the log's index in its own memory, and reads lock nothing. The next start after a sudden end reads the
 * whole log again, so it is folded in before it gets long.
 *
 * Whatever rows are joined by has an index. Left to itself, the engine would rather build one of its own over a whole table,
 * again in each run of a statement, as soon as a subquery asks for `active = 1`.
 */
const SETTINGS = `
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = WAL;
  PRAGMA foreign_keys = OFF;
  PRAGMA automatic_index = OFF;
  PRAGMA temp_store = MEMORY;
  PRAGMA cache_size = -16000;
  PRAGMA wal_autocheckpoint = 250`;

/** The page size is settled with the first page. Asked of a file that has one, it only takes time. */
export const openingSql = (isNew: boolean): string =>
  isNew ? `PRAGMA page_size = 16384; ${SETTINGS}` : SETTINGS;
