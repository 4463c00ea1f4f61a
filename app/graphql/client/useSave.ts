import { useContext, useEffect, useRef, useState } from "react";
import { LeavingContext } from "../../components/portal/Portal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { useStable } from "../../components/useStable";
import { getContextInfo } from "../../core/context";
import { type LogFields, logGeneral, type Skarv } from "../../core/logging";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { dispatchAction } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { UnsavedContext } from "../../router";
import { syncManual } from "../../state/syncInfo";
import { createOffer, type Offer } from "./createOffer";
import { type Commit, createIntention } from "./intention";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
import { tellWhyClosed } from "./tellWhyClosed";

/** What the person reads of a failure where "Try again" can't help, or would save something twice. */
export interface WithoutRetry {
  readonly withoutRetry: string;
}

export interface SaveFailure<Args extends readonly unknown[] = []> {
  /** Names the failure in the log. */
  readonly event: string;
  /**
   * What the person reads, translated. A function gets the error, whose message is the server's own word or "Server
   * error", with what was to be saved, and answers null where it has told them itself. Why a list, work order or note
   * takes no changes any more is told in any case.
   */
  readonly text: string | NoInfer<(error: Error, ...args: Args) => string | WithoutRetry | null>;
  /** Asks whether to try again, where a message at the edge of the screen could be overlooked. */
  readonly ask?: () => Promise<boolean>;
  readonly log?: Skarv;
  /** Further fields of the log entry. */
  readonly fields?: LogFields;
}

interface SaveOptions<Args extends readonly unknown[]> extends SaveFailure<Args> {
  /**
   * Checks at every try, "Try again" included, whether the person may save, and tells them if not. `useEnsureRight` makes
   * such a function; `ensureLoginAsync` only asks for a sign-in.
   */
  readonly ensure?: (...args: NoInfer<Args>) => Promise<boolean>;
}

interface WithArguments<Args extends readonly unknown[]> extends SaveOptions<Args> {
  /**
   * For a `write` with arguments: whether they tell the taps on one screen apart, such as a star, a switch or a count.
   * Otherwise they belong to one form or question, and "Try again" ends with it.
   */
  readonly isTap: boolean;
  /**
   * The id of what would be lost with a tap that failed, such as a comment or the punch of a person. "Try again" then waits
   * behind other messages, until somebody closes it or tries the same again.
   */
  readonly about?: (...args: Args) => string;
}

/** What was told last of each `about` or `event`. The next try takes it away, also on another screen. */
const latestOffers = new Map<string, Offer>();

interface Save<Args extends readonly unknown[]> {
  /** Answers whether it was saved. When not, the person has been told. */
  readonly save: (...args: Args) => Promise<boolean>;
  readonly isSaving: boolean;
}

/**
 * Saves what somebody did on a screen. `write` writes it with the `commit` that it is given, and does what follows, such as
 * closing the form. "Try again" calls the latest `write`, so it saves what the form holds by then, and the server knows
 * it for the same (see `createIntention`). Only with `isTap` each call is about something else.
 *
 * When the server has written something, or refused to, the queries to the server that are on screen run again, and the
 * device asks for the rows that have changed there. No screen does so by itself.
 */
export function useSave<Args extends readonly unknown[]>(
  write: (commit: Commit, ...args: Args) => Promise<unknown>,
  options: WithArguments<Args>,
): Save<Args>;
export function useSave(write: (commit: Commit) => Promise<unknown>, options: SaveOptions<[]>): Save<[]>;
export function useSave<Args extends readonly unknown[]>(
  write: (commit: Commit, ...args: Args) => Promise<unknown>,
  {
    ensure,
    event,
    text,
    ask,
    log = logGeneral,
    fields,
    isTap,
    about,
  }: SaveOptions<Args> & Partial<WithArguments<Args>>,
): Save<Args> {
  const [running, setRunning] = useState(0);
  /**
   * "Try again" for what the form holds. It goes with the form, since whoever cancels or leaves it doesn't want it saved
   * any more.
   */
  const offer = useRef<Offer | null>(null);
  const isLeaving = useContext(LeavingContext);
  const isLeft = useStable(() => isLeaving);
  const unsaved = useContext(UnsavedContext);
  const endOffer = useStable(() => {
    offer.current?.hide();
    offer.current = null;
  });
  useEffect(() => {
    // The form was only out of sight, such as behind another page.
    offer.current?.show();
    return () => {
      // A sign-out may take the form away from somebody who still wants it saved.
      if (offer.current?.isForPresentPerson()) offer.current.hide();
    };
  }, []);
  useEffect(() => unsaved.onDropped(endOffer), [unsaved, endOffer]);
  const writeLatest = useStable(write);
  const ensureLatest = useStable((...args: Args) => ensure?.(...args));
  type Intention = ReturnType<typeof createIntention>;
  /** The intention of a form, kept from its first try until it is saved. Taps have one each. */
  const opened = useRef<Intention | null>(null);
  const latest = useRef<{ readonly args: Args; readonly saved: Promise<boolean> } | null>(null);

  /** Doesn't include the time of `ensure`: after a login the pressed button gets the focus back, so it can't be disabled. */
  const showRunning = async (writing: Promise<unknown>): Promise<void> => {
    setRunning((count) => count + 1);
    try {
      await writing;
    } finally {
      setRunning((count) => count - 1);
    }
  };
  const attempt = async (args: Args, intention: Intention): Promise<boolean> => {
    const tried = intention.begin();
    const subject = about?.(...args) ?? event;
    try {
      const asked = ensureLatest(...args);
      // Without `ensure`, `write` runs within the tap, because browsers open some dialogs only then.
      if (asked && !(await asked)) return false;
      endOffer();
      latestOffers.get(subject)?.hide();
      latestOffers.delete(subject);
      await showRunning(writeLatest(tried.commit, ...args));
      if (tried.hasWritten && opened.current === intention) opened.current = null;
      if (tried.mayLackCorrection)
        SnackbarManager.show(t("Saved, but maybe as it was before your last change. Please have a look."), {
          duration: SnackbarManager.LONG,
        });
      return true;
    } catch (error) {
      log.error(event, error, fields);
      const told = typeof text === "string" ? text : text(error as Error, ...args);
      const again = () => void begin(args, intention);
      const { personId } = getContextInfo();
      const ownerId = tried.personId ?? personId;
      if (!tellWhyClosed(error as Error) && told !== null)
        if (ask && typeof told === "string" && ownerId === personId)
          void ask().then((isWanted) => isWanted && again());
        else {
          const made = createOffer({
            personId: ownerId,
            ...(typeof told === "string"
              ? { message: told, again, isWaiting: about !== undefined }
              : { message: told.withoutRetry, isPassing: isTap }),
          });
          latestOffers.set(subject, made);
          // What fails after its form was left is told all the same, as is a tap wherever the person is by then.
          if (!isTap && !isLeft()) offer.current = made;
          made.show();
        }
      return false;
    } finally {
      if (tried.hasWritten) SyncSubscriptionRegistry.showSaved();
      if (tried.hasServerAnswered) followServer();
    }
  };
  const begin = (args: Args, intention: Intention): Promise<boolean> => {
    const saved = attempt(args, intention);
    const run = { args, saved };
    latest.current = run;
    void saved.then(() => {
      if (latest.current === run) latest.current = null;
    });
    return saved;
  };
  const save = useStable((...args: Args) => {
    // A double tap saves once: the second press may come before the button is drawn as busy.
    if (latest.current && isDeepEqual(latest.current.args, args)) return latest.current.saved;
    return begin(args, isTap ? createIntention() : (opened.current ??= createIntention()));
  });
  return { save, isSaving: running > 0 };
}

const followServer = (): void => {
  SyncSubscriptionRegistry.askServerAgain();
  void dispatchAction(syncManual());
};
