import { attempt } from "../../core/async/attempt";
import { createQueue } from "../../core/async/createQueue";
import { STORAGE_KEY } from "../../core/storageKeys";
import { clock } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";

export const PinState = {
  INCOMPLETE: "INCOMPLETE",
  INCORRECT: "INCORRECT",
  CORRECT: "CORRECT",
  /** Too many wrong entries: the pad rests for a while, for everybody. */
  LOCKED: "LOCKED",
} as const;
export type PinState = (typeof PinState)[keyof typeof PinState];

export const DELETE_KEY = "DELETE";

/** The entry after a digit or the delete key. A digit after a wrong PIN begins the next one. */
export const pressPinKey = (key: string, value: string, maxLength: number, pinState: PinState): string => {
  if (key === DELETE_KEY) return value.slice(0, -1);
  if (value.length < maxLength) return value + key;
  return pinState === PinState.INCORRECT ? key : value;
};

const MAX_WRONG_ENTRIES = 5;
const LOCK = 5 * 60_000;
const MINUTE = 60_000;

/** A full device must not keep people out, nor leave them without an answer. */
const store = (key: string, value: string): Promise<unknown> =>
  attempt("PIN_ENTRIES_NOT_STORED", () => keyValue.set(key, value));

const lock = (): Promise<unknown> => store(STORAGE_KEY.LOGIN_LOCKED_TIMESTAMP, String(clock.now()));

/** Whole minutes until the pad can be used again; 0 when it can. */
export const getLockDuration = async (): Promise<number> => {
  const lockedAt = Number((await keyValue.get(STORAGE_KEY.LOGIN_LOCKED_TIMESTAMP)) ?? Number.NaN);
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

/** By person, and kept on the device: else a reload, or a login of one's own, would dodge the lock. */
const readWrongEntries = async (): Promise<Readonly<Record<string, number>>> =>
  JSON.parse((await keyValue.get(STORAGE_KEY.WRONG_PIN_ENTRIES)) ?? "{}") as Record<string, number>;

const writeWrongEntries = (entries: Readonly<Record<string, number>>): Promise<unknown> =>
  store(STORAGE_KEY.WRONG_PIN_ENTRIES, JSON.stringify(entries));

const check = async <Person extends PersonWithPin>(
  value: string,
  pinLength: number,
  person: Person,
): Promise<PinResult<Person>> => {
  const lockDuration = await getLockDuration();
  if (lockDuration > 0) return { pinState: PinState.LOCKED, lockDuration };
  if (value.length < pinLength) return { pinState: PinState.INCOMPLETE };
  const { [person.id]: wrongBefore = 0, ...others } = await readWrongEntries();
  if (value === person.pin) {
    if (wrongBefore > 0) await writeWrongEntries(others);
    return { pinState: PinState.CORRECT, person };
  }
  const wrong = wrongBefore + 1;
  if (wrong < MAX_WRONG_ENTRIES) {
    await writeWrongEntries({ ...others, [person.id]: wrong });
    return { pinState: PinState.INCORRECT };
  }
  await lock();
  await writeWrongEntries(others);
  return { pinState: PinState.LOCKED, lockDuration: LOCK / MINUTE };
};

const inTurn = createQueue();

/**
 * Checks an entry against the PIN of the chosen person, on the device. One after another: entries that come faster than
 * they are counted would go past the lock.
 */
export const checkPin = <Person extends PersonWithPin>(
  value: string,
  pinLength: number,
  person: Person,
): Promise<PinResult<Person>> => inTurn(() => check(value, pinLength, person));
