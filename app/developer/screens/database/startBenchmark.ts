/*
 * Measures how fast the local database writes and reads rows, each time with two levels of
 * durability. A run waits its turn in a queue, reports the state of the database and then the
 * result of each test under the test's name. The insert tests write for a fixed time and count the
 * rows, while the wide tests write a fixed number of rows, read them back and take the time. All
 * tests use a table of the same name on the write connection, so they must not overlap. A test
 * that throws gives an error text with zeros as figures, and the next one still runs.
 */
import { pause } from "../../../core/async/pause";
import { roundToHundredths } from "../../../core/numbers/decimals";
import { nowInSeconds } from "../../../core/time";
import { newId } from "../../../core/uuid";
import { dbManager, type Entity } from "../../../database";
import { BaseRepository } from "../../../database/repositories/BaseRepository";
import { clock } from "../../../platform/clock";
import { createQueue } from "../../../platform/createQueue";
import type { Durability } from "../../../platform/sqlite";
import { BenchTest, CONTENTS, WideBenchTest } from "./benchTables";

/**
 * In milliseconds. It is looked at only between two saves, so a test takes somewhat longer, and
 * the rate uses the time really taken.
 */
const INSERT_TIME = 10_000;
const ROWS = 1000;
/**
 * Each of the 16 content columns gets this many characters of a new id, so a wide row holds about
 * 160 characters of content.
 */
const CONTENT_LENGTH = 10;

interface DbState {
  readonly journalMode: string;
  readonly sqliteVersion: string;
}

interface Failure {
  /** The reason why there are no figures. */
  readonly error?: string;
}

/** Durations are in milliseconds, and iops are rates per second. */
interface InsertResult extends Failure {
  readonly count: number;
  readonly duration: number;
  readonly iops: number;
}

interface ReadWriteResult extends Failure {
  readonly count: number;
  readonly writeDuration: number;
  readonly readDuration: number;
  readonly readIops: number;
  readonly writeIops: number;
}

/**
 * "Default" results are for writes that have to survive a power cut, "quick" ones for rows that the server still has.
 * Both use the same connection.
 */
export interface BenchmarkResults {
  readonly state?: DbState;
  readonly simpleSqliteDefault?: InsertResult;
  readonly simpleSqliteQuick?: InsertResult;
  readonly readWriteDefault?: ReadWriteResult;
  readonly readWriteQuick?: ReadWriteResult;
}

const getDbState = async (): Promise<DbState> => {
  const [row] = await dbManager.connections.write.runQuery(
    "SELECT journal_mode AS journalMode, sqlite_version() AS sqliteVersion FROM pragma_journal_mode",
  );
  return { journalMode: String(row?.journalMode), sqliteVersion: String(row?.sqliteVersion) };
};

/**
 * Takes milliseconds and gives a rate per second: 5000 rows in 10_000 ms are 500.
 */
const getRate = (count: number, duration: number): number => roundToHundredths(count / (duration / 1000));

const DROP_TABLE = 'DROP TABLE IF EXISTS "BenchTest"';

/** Each save is a transaction of its own, so that others can write in between. */
const openTable = <E extends Entity>(entity: E) => new BaseRepository(dbManager.connections.write, entity);

const measureInserts = async (durability: Durability, signal: AbortSignal): Promise<InsertResult> => {
  const table = openTable(BenchTest);
  table.createTable();
  await table.save();
  // Read after the table has been saved, so that creating it doesn't count.
  const start = clock.now();
  let count = 0;
  while (clock.now() - start < INSERT_TIME && !signal.aborted) {
    const time = nowInSeconds();
    table.create({ id: newId(), content: `test ${count}`, createTime: time, updateTime: time });
    // Saving inside the loop makes each row a commit of its own. With one save for many rows, the
    // durability would hardly show in the figures.
    await table.save({ durability });
    count += 1;
  }
  const duration = clock.now() - start;
  // An abort only ends the loop, so the table is dropped in that case too. The duration has been
  // taken before, without this step.
  await table.connection.runQuery(DROP_TABLE);
  return { count, duration, iops: getRate(count, duration) };
};

const createWideRow = () => {
  const time = nowInSeconds();
  const contents = CONTENTS.map((name) => [name, newId().slice(0, CONTENT_LENGTH)]);
  return { id: newId(), ...Object.fromEntries(contents), createTime: time, updateTime: time };
};

const measureWritesAndReads = async (
  durability: Durability,
  signal: AbortSignal,
): Promise<ReadWriteResult> => {
  const table = openTable(WideBenchTest);
  // A failed test may have left a table with other columns.
  table.append([[DROP_TABLE]]);
  // Has to follow the drop in the same save: the other way round, the new table would be gone
  // before the first row.
  table.createTable();
  await table.save();
  const ids: string[] = [];
  const writeStart = clock.now();
  while (ids.length < ROWS && !signal.aborted) {
    const { id } = table.create(createWideRow());
    await table.save({ durability });
    // Added only after the save, so `ids` holds just the rows that are really there to be read,
    // and its length is the count.
    ids.push(String(id));
  }
  // Ends the writing and starts the reading at once, so no time between the two is lost or counted
  // twice.
  const readStart = clock.now();
  // One query for each row. After an abort the remaining ids are passed over without a query, and
  // the table is dropped right away.
  for (const id of ids) if (!signal.aborted) await table.findOne({ where: { id } });
  const readDuration = clock.now() - readStart;
  await table.connection.runQuery(DROP_TABLE);
  const count = ids.length;
  const writeDuration = readStart - writeStart;
  return {
    count,
    writeDuration,
    readDuration,
    readIops: getRate(count, readDuration),
    writeIops: getRate(count, writeDuration),
  };
};

const simpleSqliteBenchmark = (durability: Durability, signal: AbortSignal): Promise<InsertResult> =>
  measureInserts(durability, signal).catch(({ message }: Error) => ({
    error: message,
    count: 0,
    duration: 0,
    iops: 0,
  }));

const readWriteSqliteBenchmark = (durability: Durability, signal: AbortSignal): Promise<ReadWriteResult> =>
  measureWritesAndReads(durability, signal).catch(({ message }: Error) => ({
    error: message,
    count: 0,
    writeDuration: 0,
    readDuration: 0,
    readIops: 0,
    writeIops: 0,
  }));

/**
 * The keys are the names under which results are reported, so they have to match the fields of
 * `BenchmarkResults`. Their order is the order of the run.
 */
const TESTS = {
  simpleSqliteDefault: (signal: AbortSignal) => simpleSqliteBenchmark("FULL", signal),
  simpleSqliteQuick: (signal: AbortSignal) => simpleSqliteBenchmark("NORMAL", signal),
  readWriteDefault: (signal: AbortSignal) => readWriteSqliteBenchmark("FULL", signal),
  readWriteQuick: (signal: AbortSignal) => readWriteSqliteBenchmark("NORMAL", signal),
};

/**
 * Shared by all calls, so a second start waits until the first has dropped its table instead of
 * writing to the same one.
 */
const inTurn = createQueue();

/** Runs one test after the other. The signal ends the running one, which still removes its table. */
export const startBenchmark = (
  report: (results: BenchmarkResults) => void,
  signal: AbortSignal,
): Promise<void> =>
  inTurn(async () => {
    // Not caught here: if the state can't be read, the whole run rejects and no test starts.
    report({ state: await getDbState() });
    for (const [name, test] of Object.entries(TESTS)) {
      // Lets the screen draw the last result first.
      await pause(0);
      // Looked at after the pause, because somebody may leave during it.
      if (signal.aborted) return;
      const result = await test(signal);
      // A test that was cut short still returns figures, but for fewer rows, so they are dropped.
      if (!signal.aborted) report({ [name]: result });
    }
  });
