import type { DatabaseSync } from "node:sqlite";

/**
 * Names the versions of rows by the server's time in whole seconds, with one promise beside: what changes after a read
 * carries a later time than that read. A device's time then names one exact version of each row, however much happens
 * within a second. When it does, versions run ahead of the wall clock. They never go back, also when that does.
 */
export class VersionClock {
  #lastRead: number;
  #lastChange: number;
  readonly #save;

  constructor(
    database: DatabaseSync,
    private readonly milliseconds: () => number,
  ) {
    database.exec(
      "CREATE TABLE IF NOT EXISTS VersionClock (id INTEGER PRIMARY KEY CHECK (id = 1), lastRead INTEGER, lastChange INTEGER)",
    );
    const stored = database.prepare("SELECT lastRead, lastChange FROM VersionClock").get();
    this.#lastRead = Number(stored?.lastRead ?? 0);
    this.#lastChange = Number(stored?.lastChange ?? 0);
    this.#save = database.prepare("INSERT OR REPLACE INTO VersionClock VALUES (1, ?, ?)");
  }

  /** The time of day, for what people read. */
  get now(): number {
    return Math.floor(this.milliseconds() / 1000);
  }

  /** No row has a later version. */
  get latest(): number {
    return Math.max(this.now, this.#lastRead, this.#lastChange);
  }

  /** The version of the rows as they stand now. */
  read(): number {
    const time = this.latest;
    if (time !== this.#lastRead) this.#keep(time, this.#lastChange);
    return time;
  }

  /** The version to write beside a change. */
  change(): number {
    const time = Math.max(this.now, this.#lastRead + 1, this.#lastChange);
    this.#keep(this.#lastRead, time);
    return time;
  }

  #keep(lastRead: number, lastChange: number): void {
    this.#save.run(lastRead, lastChange);
    this.#lastRead = lastRead;
    this.#lastChange = lastChange;
  }
}
