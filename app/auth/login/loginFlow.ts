import { logGeneral } from "../../core/logging";
import { clock, type TimerHandle } from "../../platform/clock";
import type { Person } from "../../state/auth/person";

export interface LoginResult {
  readonly person: Person & { readonly pin?: string | null };
  readonly timeoutSeconds?: number | null;
}

/** What the login needs from the screens and the store. All ids are global ids. */
export interface LoginSteps {
  isSignedIn(): boolean;
  signOut(): void;
  signIn(person: Person, timeoutSeconds: number | null): void;
  /** Asks for the person and the PIN. Null when that was cancelled. */
  choosePerson(selectedPersonId: string | undefined): Promise<LoginResult | null>;
  askForLanguage(personId: string): Promise<unknown>;
  showAnnouncements(personId: string): Promise<unknown>;
}

/**
 * Gives the signed-in person, or null when the login was cancelled. `followUp` is called after it, if it is a function.
 */
export type Login = (followUp?: unknown, selectedPersonId?: string) => Promise<Person | null>;

const isFollowUp = (value: unknown): value is () => void => typeof value === "function";

const run = async (
  steps: LoginSteps,
  followUp: unknown,
  selectedPersonId: string | undefined,
): Promise<Person | null> => {
  if (steps.isSignedIn()) steps.signOut();
  const caller = isFollowUp(followUp) ? "auth required" : "login button";
  const log = logGeneral("PIN_LOGIN_START", { caller });
  const result = await steps.choosePerson(selectedPersonId);
  log("PIN_LOGIN_END", { caller });
  if (!result) return null;

  // The PIN is removed, since neither the store nor the logs need it.
  const { pin: _pin, ...person } = result.person;
  steps.signIn(person, result.timeoutSeconds ?? null);
  if (person.language == null) await steps.askForLanguage(person.id);
  await steps.showAnnouncements(person.id);
  // Somebody who read for long may have been signed out by now, and the follow-up needs a person.
  if (!steps.isSignedIn()) return null;
  if (isFollowUp(followUp)) followUp();
  return person;
};

const WINDOW = 1000;

/**
 * Runs one login at a time. A call within a second of the one before gets the same result, unless that login has
 * succeeded: then another person wants to sign in.
 */
export const createLogin = (steps: LoginSteps): Login => {
  let recentCall: TimerHandle;
  let latest: Promise<Person | null> = Promise.resolve(null);
  const forgetCall = () => {
    if (recentCall !== undefined) clock.clearTimeout(recentCall);
    recentCall = undefined;
  };
  const start: Login = async (followUp, selectedPersonId) => {
    const person = await run(steps, followUp, selectedPersonId);
    if (person) forgetCall();
    return person;
  };
  return (followUp, selectedPersonId) => {
    const isRepeated = recentCall !== undefined;
    forgetCall();
    recentCall = clock.setTimeout(forgetCall, WINDOW);
    if (!isRepeated) latest = start(followUp, selectedPersonId);
    return latest;
  };
};
