import { logGeneral } from "../../core/logging";
import { clock, type TimerHandle } from "../../platform/clock";
import type { Person } from "../../state/auth/person";

export interface LoginResult {
  readonly person: Person & { readonly pin?: string | null };
  readonly timeoutSeconds?: number | null;
}

/** What the flow asks of the screens and the store. Ids are global ids. */
export interface LoginSteps {
  isSignedIn(): boolean;
  signOut(): void;
  signIn(person: Person, timeoutSeconds: number | null): void;
  /** The PIN login. Null when it was cancelled. */
  choosePerson(selectedPersonId: string | undefined): Promise<LoginResult | null>;
  askForLanguage(personId: string): Promise<unknown>;
  showAnnouncements(personId: string): Promise<unknown>;
}

/** Gives the signed-in person, or null when the login was cancelled. Anything but a function is no follow-up. */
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

  // The PIN has done its work; the store and the logs need not know it.
  const { pin: _pin, ...person } = result.person;
  steps.signIn(person, result.timeoutSeconds ?? null);
  if (person.language == null) await steps.askForLanguage(person.id);
  await steps.showAnnouncements(person.id);
  // Whoever reads for longer than their login lasts is signed out, and nothing may happen in nobody's name.
  if (!steps.isSignedIn()) return null;
  if (isFollowUp(followUp)) followUp();
  return person;
};

const WINDOW = 1000;

/**
 * One login at a time: a call within a second of the last call shares the outcome of the login that ran. But once somebody
 * has signed in, the next call is for somebody else.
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
