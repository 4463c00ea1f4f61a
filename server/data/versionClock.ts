import type { DatabaseSync } from "node:sqlite";

/**
 * The server's time in whole seconds, with one promise beside: what changes after a read carries a later time than
 * that read. A device's time then names one exact version of each row, however much happens within a second. When it
 * does, the time runs ahead of the wall clock by a few seconds.
 */
export class VersionClock {
  #lastRead: number;
  #lastChange: number;
  readonly #save;

  constructor(
    database: DatabaseSync,
    private readonly now: () => number,
  ) {
    database.exec(
      "CREATE TABLE IF NOT EXISTS VersionClock (id INTEGER PRIMARY KEY CHECK (id = 1), lastRead INTEGER, lastChange INTEGER)",
    );
    const stored = database.prepare("SELECT lastRead, lastChange FROM VersionClock").get();
    this.#lastRead = Number(stored?.lastRead ?? 0);
    this.#lastChange = Number(stored?.lastChange ?? 0);
    this.#save = database.prepare("INSERT OR REPLACE INTO VersionClock VALUES (1, ?, ?)");
  }

  /** No row has a later time. */
  get latest(): number {
    return Math.max(this.#seconds(), this.#lastRead, this.#lastChange);
  }

  /** The time of the rows as they stand now. */
  read(): number {
    const time = this.latest;
    if (time !== this.#lastRead) this.#keep(time, this.#lastChange);
    return time;
  }

  /** The time to write beside a change. */
  change(): number {
    const time = Math.max(this.#seconds(), this.#lastRead + 1, this.#lastChange);
    this.#keep(this.#lastRead, time);
    return time;
  }

  #seconds(): number {
    return Math.floor(this.now() / 1000);
  }

  #keep(lastRead: number, lastChange: number): void {
    this.#save.run(lastRead, lastChange);
    this.#lastRead = lastRead;
    this.#lastChange = lastChange;
  }
}
