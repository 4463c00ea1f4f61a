import { DatabaseSync } from "node:sqlite";
import { digest, equalSecrets, randomCode, randomId, randomKey } from "../connection/secrets";

export interface Location {
  readonly id: string;
  readonly name: string;
  readonly companyId: string;
  readonly companyName: string;
  readonly contentGroupId: string;
  /** A new device connects to the location with this code. */
  readonly authCode: string;
}

/** The locations' tables name it in the `userId` of its person. */
export interface Account {
  readonly id: string;
  readonly email: string;
  readonly passwordHash: string;
  readonly firstName: string;
  readonly lastName: string;
}

type DeviceState = "waiting" | "approved" | "confirmed" | "deleted";

/** A device's connection with one location. The same tablet has one for each of its locations. */
export interface ConnectedDevice {
  readonly id: string;
  readonly locationId: string;
  readonly physicalDeviceId: string;
  readonly name: string;
  readonly mode: string;
  readonly userId: string | null;
  readonly state: DeviceState;
  readonly keyHash: string | null;
}

const TABLES = `
  CREATE TABLE IF NOT EXISTS Setting (name TEXT PRIMARY KEY, value TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS Location (
    id TEXT PRIMARY KEY, name TEXT NOT NULL, companyId TEXT NOT NULL, companyName TEXT NOT NULL,
    contentGroupId TEXT NOT NULL, authCode TEXT NOT NULL UNIQUE
  );
  CREATE TABLE IF NOT EXISTS Account (
    email TEXT PRIMARY KEY, passwordHash TEXT NOT NULL, id TEXT NOT NULL, firstName TEXT NOT NULL,
    lastName TEXT NOT NULL
  );
  CREATE TABLE IF NOT EXISTS AccountLocation (
    email TEXT NOT NULL, locationId TEXT NOT NULL, PRIMARY KEY (email, locationId)
  );
  CREATE TABLE IF NOT EXISTS Device (
    id TEXT PRIMARY KEY, locationId TEXT NOT NULL, physicalDeviceId TEXT NOT NULL, name TEXT NOT NULL,
    mode TEXT NOT NULL, userId TEXT, state TEXT NOT NULL, keyHash TEXT, UNIQUE (locationId, physicalDeviceId)
  );
  CREATE TABLE IF NOT EXISTS LocationToken (
    hash TEXT PRIMARY KEY, locationId TEXT NOT NULL, expireTime REAL NOT NULL, usedBy TEXT
  );
`;

const normaliseCode = (code: string) => code.trim().toUpperCase();
const normaliseEmail = (email: string) => email.trim().toLowerCase();

export class DataInUseError extends Error {
  override readonly name = "DataInUseError";
  override readonly message =
    "Another server is running with this data. End it, or name another folder with --data.";
}

/** Knows who may connect: locations with their codes, accounts, connected devices, and the server's own keys. */
export class Registry {
  readonly #sql: DatabaseSync;

  constructor(file: string) {
    this.#sql = new DatabaseSync(file);
    try {
      // Locks the file until the server ends, so that no second server uses the same data.
      this.#sql.exec(
        "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;",
      );
      this.#sql.exec(TABLES);
      // Accounts of older servers have the ids of their people, who are found by them, too.
      if (this.#rows("SELECT 1 FROM pragma_table_info('Account') WHERE name = 'personId'").length > 0)
        this.#sql.exec("ALTER TABLE Account RENAME COLUMN personId TO id");
    } catch (error) {
      this.#sql.close();
      if (error instanceof Error && error.message.includes("locked")) throw new DataInUseError();
      throw error;
    }
  }

  close(): void {
    this.#sql.close();
  }

  /** A secret is made at its first use, then kept. */
  secret(name: string, make: () => string = randomKey): string {
    this.#sql.prepare("INSERT OR IGNORE INTO Setting VALUES (?, ?)").run(name, make());
    return String(this.#sql.prepare("SELECT value FROM Setting WHERE name = ?").get(name)?.value);
  }

  addLocation({ id, name, companyId, companyName, contentGroupId, authCode }: Location): void {
    this.#sql
      .prepare("INSERT OR REPLACE INTO Location VALUES (?, ?, ?, ?, ?, ?)")
      .run(id, name, companyId, companyName, contentGroupId, normaliseCode(authCode));
  }

  locations(): readonly Location[] {
    return this.#rows<Location>("SELECT * FROM Location ORDER BY rowid");
  }

  location(id: string): Location | undefined {
    return this.#rows<Location>("SELECT * FROM Location WHERE id = ?", id)[0];
  }

  /**
   * Finds the location for a code that was entered on this tablet: the permanent code of a location, or a token that no
   * other tablet has used. The same tablet may use its token again, since it may not have received the answer.
   */
  locationByCode(code: string, physicalDeviceId: string, now: number): Location | undefined {
    return this.#rows<Location>(
      `SELECT * FROM Location WHERE authCode = ? OR id = (
         SELECT locationId FROM LocationToken WHERE hash = ? AND expireTime > ? AND coalesce(usedBy, ?) = ?)`,
      normaliseCode(code),
      digest(normaliseCode(code)),
      now,
      physicalDeviceId,
      physicalDeviceId,
    )[0];
  }

  /** A code that connects one device. Only its digest is kept. Times are in milliseconds. */
  giveToken(locationId: string, expireTime: number): string {
    const token = randomCode();
    this.#sql
      .prepare("INSERT INTO LocationToken VALUES (?, ?, ?, NULL)")
      .run(digest(token), locationId, expireTime);
    return token;
  }

  useToken(code: string, physicalDeviceId: string): void {
    this.#sql
      .prepare("UPDATE LocationToken SET usedBy = ? WHERE hash = ?")
      .run(physicalDeviceId, digest(normaliseCode(code)));
  }

  addAccount(account: Account, locationIds: readonly string[]): void {
    const email = normaliseEmail(account.email);
    this.#sql
      .prepare("INSERT OR REPLACE INTO Account VALUES (?, ?, ?, ?, ?)")
      .run(email, account.passwordHash, account.id, account.firstName, account.lastName);
    for (const id of locationIds)
      this.#sql.prepare("INSERT OR IGNORE INTO AccountLocation VALUES (?, ?)").run(email, id);
  }

  account(email: string): Account | undefined {
    return this.#rows<Account>("SELECT * FROM Account WHERE email = ?", normaliseEmail(email))[0];
  }

  accountLocations(email: string): readonly Location[] {
    return this.#rows<Location>(
      "SELECT Location.* FROM Location JOIN AccountLocation ON locationId = id WHERE email = ? ORDER BY Location.rowid",
      normaliseEmail(email),
    );
  }

  /** If the tablet was connected to this location before, it keeps its record. */
  registerDevice(device: Omit<ConnectedDevice, "id" | "keyHash">): ConnectedDevice {
    this.#sql
      .prepare(
        `INSERT INTO Device VALUES (?, ?, ?, ?, ?, ?, ?, NULL)
         ON CONFLICT (locationId, physicalDeviceId) DO UPDATE SET
           name = excluded.name, mode = excluded.mode, userId = excluded.userId, state = excluded.state, keyHash = NULL`,
      )
      .run(
        randomId(),
        device.locationId,
        device.physicalDeviceId,
        device.name,
        device.mode,
        device.userId,
        device.state,
      );
    const [stored] = this.#rows<ConnectedDevice>(
      "SELECT * FROM Device WHERE locationId = ? AND physicalDeviceId = ?",
      device.locationId,
      device.physicalDeviceId,
    );
    if (!stored) throw new Error("The device was not stored");
    return stored;
  }

  device(id: string): ConnectedDevice | undefined {
    return this.#rows<ConnectedDevice>("SELECT * FROM Device WHERE id = ?", id)[0];
  }

  deviceByKey(key: string): ConnectedDevice | undefined {
    return this.#rows<ConnectedDevice>("SELECT * FROM Device WHERE keyHash = ?", digest(key))[0];
  }

  /** Newest first: a tablet that waits somewhere asks for its latest request. */
  connectionsOf(physicalDeviceId: string): readonly ConnectedDevice[] {
    return this.#rows<ConnectedDevice>(
      "SELECT * FROM Device WHERE physicalDeviceId = ? ORDER BY rowid DESC",
      physicalDeviceId,
    );
  }

  setDeviceState(id: string, state: DeviceState): void {
    this.#sql.prepare("UPDATE Device SET state = ? WHERE id = ?").run(state, id);
  }

  /** Only a hash of the key is stored, so a key lost on its way can't be sent again, only replaced. */
  giveNewKey(id: string): string {
    const key = randomKey();
    this.#sql.prepare("UPDATE Device SET keyHash = ? WHERE id = ?").run(digest(key), id);
    return key;
  }

  hasKey(device: ConnectedDevice, key: string): boolean {
    return device.keyHash !== null && equalSecrets(digest(key), device.keyHash);
  }

  #rows<T>(sql: string, ...values: readonly (string | number | null)[]): readonly T[] {
    return this.#sql.prepare(sql).all(...values) as unknown as readonly T[];
  }
}
