import { attempt } from "../../core/async/attempt";
import { STORAGE_KEY } from "../../core/storageKeys";
import { clock } from "../../platform/clock";
import { createQueue } from "../../platform/createQueue";
import { keyValue } from "../../platform/keyValue";

export const PinState = {
  INCOMPLETE: "INCOMPLETE",
  INCORRECT: "INCORRECT",
  CORRECT: "CORRECT",
  /** After too many wrong entries nobody can enter a PIN for a while. */
  LOCKED: "LOCKED",
} as const;
export type PinState = (typeof PinState)[keyof typeof PinState];

export const DELETE_KEY = "DELETE";

/** Milliseconds after which people rather begin their PIN anew than go on with it. */
const PAUSE = 700;

/** The digits that were typed on a pad. */
interface TypedDigits {
  /** Those that the pad shows. */
  readonly entry: string;
  /** As many as a PIN has, also from the entry before. After "Delete" only what the pad still shows. */
  readonly last: string;
  /** Those since the last pause. */
  readonly inOneGo: string;
  readonly typedAt: number;
}

export const NOTHING_TYPED: TypedDigits = { entry: "", last: "", inOneGo: "", typedAt: 0 };

/** What is typed after a key was pressed. The next digit after a full entry begins a new one. */
export function pressPinKey(key: string, typed: TypedDigits, pinLength: number): TypedDigits {
  const typedAt = clock.now();
  const inOneGo = typedAt - typed.typedAt > PAUSE ? "" : typed.inOneGo;
  if (key === DELETE_KEY) {
    const entry = typed.entry.slice(0, -1);
    // With digits from before, each next one would be a try that nobody counts.
    return { entry, last: entry, inOneGo: inOneGo.slice(0, -1), typedAt };
  }
  return {
    entry: typed.entry.length < pinLength ? typed.entry + key : key,
    last: (typed.last + key).slice(-pinLength),
    inOneGo: inOneGo + key,
    typedAt,
  };
}

const MAX_WRONG_ENTRIES = 5;
const LOCK = 5 * 60_000;
const MINUTE = 60_000;

/** What was read and written since the start. It counts while the device can't read what it has stored. */
const known = new Map<string, string | null>();

/** Never fails, since people have to get in on a full device, too. */
const store = (key: string, value: string): Promise<unknown> => {
  known.set(key, value);
  return attempt("PIN_ENTRIES_NOT_STORED", () => keyValue.set(key, value));
};

const read = async (key: string): Promise<string | null> => {
  await attempt("PIN_ENTRIES_NOT_READ", async () => known.set(key, await keyValue.get(key)));
  return known.get(key) ?? null;
};

const lock = (): Promise<unknown> => store(STORAGE_KEY.LOGIN_LOCKED_TIMESTAMP, String(clock.now()));

/** Minutes until PINs can be entered again, rounded up; 0 when they can. */
export const getLockDuration = async (): Promise<number> => {
  const lockedAt = Number((await read(STORAGE_KEY.LOGIN_LOCKED_TIMESTAMP)) ?? Number.NaN);
  const passed = clock.now() - lockedAt;
  // The device's clock was set back: the lock begins anew, or it would last until the old time comes again.
  if (passed < 0) await lock();
  return passed < LOCK ? Math.ceil((LOCK - Math.max(0, passed)) / MINUTE) : 0;
};

type PinResult<Person> =
  | { readonly pinState: typeof PinState.INCOMPLETE | typeof PinState.INCORRECT }
  | { readonly pinState: typeof PinState.CORRECT; readonly person: Person }
  | { readonly pinState: typeof PinState.LOCKED; readonly lockDuration: number };

interface PersonWithPin {
  readonly id: string;
  readonly pin?: string | null;
}

/**
 * When wrong PINs were entered for each person. Stored, so that neither a reload nor another login gets around the lock. A
 * number is how many there were, from an older version.
 */
type WrongEntries = Readonly<Record<string, readonly number[] | number>>;

const readWrongEntries = async (): Promise<WrongEntries> =>
  JSON.parse((await read(STORAGE_KEY.WRONG_PIN_ENTRIES)) ?? "{}") as WrongEntries;

const writeWrongEntries = (entries: WrongEntries): Promise<unknown> =>
  store(STORAGE_KEY.WRONG_PIN_ENTRIES, JSON.stringify(entries));

const check = async <Person extends PersonWithPin>(
  value: string,
  pinLength: number,
  person: Person,
): Promise<PinResult<Person>> => {
  const lockDuration = await getLockDuration();
  if (lockDuration > 0) return { pinState: PinState.LOCKED, lockDuration };
  if (value.length < pinLength) return { pinState: PinState.INCOMPLETE };
  const { [person.id]: before, ...others } = await readWrongEntries();
  if (value === person.pin) {
    if (before !== undefined) await writeWrongEntries(others);
    return { pinState: PinState.CORRECT, person };
  }
  const now = clock.now();
  // Now and then somebody takes a colleague's name for their own. Over weeks, that must not add up to a lock.
  const recent = Array.isArray(before) ? before.filter((time) => Math.abs(now - time) < LOCK) : [];
  const wrong = [...recent, now];
  if (wrong.length < MAX_WRONG_ENTRIES) {
    await writeWrongEntries({ ...others, [person.id]: wrong });
    return { pinState: PinState.INCORRECT };
  }
  await lock();
  await writeWrongEntries(others);
  return { pinState: PinState.LOCKED, lockDuration: LOCK / MINUTE };
};

const inTurn = createQueue();

/**
 * Compares an entry with the person's PIN, on the device. One after the other: entries that come faster than they are
 * counted would get around the lock.
 */
export const checkPin = <Person extends PersonWithPin>(
  value: string,
  pinLength: number,
  person: Person,
): Promise<PinResult<Person>> => inTurn(() => check(value, pinLength, person));
