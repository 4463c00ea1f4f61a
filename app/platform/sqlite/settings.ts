/**
 * Run on each opened file as one text, in this order. The exclusive lock comes before the write-ahead log: the engine
 * then keeps the log's index in its own memory, and reads lock nothing. The next start after a sudden end reads the
 * whole log again, so it is folded in before it gets long.
 *
 * Whatever rows are joined by has an index. Where a recursion asks for `active = 1` as well, the engine would rather build
 * one of its own over the whole table, again in each run: beside 10,000 lists, an answer took 400 ms in place of 8. Now it
 * builds none for what a subquery gives either, so that is joined to few rows.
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
