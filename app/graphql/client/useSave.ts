import { useContext, useEffect, useRef, useState } from "react";
import { PlaceContext } from "../../components/portal/Portal";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { useStable } from "../../components/useStable";
import { getContextInfo, subscribe } from "../../core/context";
import { logGeneral, type Skarv } from "../../core/logging";
import { t } from "../../core/translator";

interface Failure {
  /** Names it in the log. */
  readonly event: string;
  /**
   * What the person reads, translated. A function gets the error, whose message is the server's own word or "Server
   * error", and answers null where it has told them itself.
   */
  readonly text: string | ((error: Error) => string | null);
  readonly log?: Skarv;
}

interface Save<Args extends readonly unknown[]> {
  /** Answers whether it was saved. When not, the person has been told. */
  readonly save: (...args: Args) => Promise<boolean>;
  readonly isSaving: boolean;
}

/**
 * Saves what somebody did on a screen. `write` commits it with `commitForPayload` and does what follows, such as
 * closing the form. "Try again" calls the latest `write`, so it saves what the form holds by then.
 */
export const useSave = <Args extends readonly unknown[]>(
  write: (...args: Args) => Promise<unknown>,
  { event, text, log = logGeneral }: Failure,
): Save<Args> => {
  const [running, setRunning] = useState(0);
  const hasFailed = useRef(false);
  const isPopup = useContext(PlaceContext) === "above";
  // Whoever closes a form that could not be saved has let go of it.
  useEffect(
    () => () => {
      if (isPopup && hasFailed.current) SnackbarManager.hide();
    },
    [isPopup],
  );
  const writeLatest = useStable(write);
  const save = useStable((...args: Args) => {
    const attempt = async (): Promise<boolean> => {
      SnackbarManager.hide();
      hasFailed.current = false;
      setRunning((count) => count + 1);
      try {
        await writeLatest(...args);
        return true;
      } catch (error) {
        hasFailed.current = true;
        log.error(event, error);
        const message = typeof text === "string" ? text : text(error as Error);
        if (message !== null) offerAgain(message, () => void attempt());
        return false;
      } finally {
        setRunning((count) => count - 1);
      }
    };
    return attempt();
  });
  return { save, isSaving: running > 0 };
};

/** Says it until somebody has read it. Only whoever wanted it saved can try again. */
const offerAgain = (message: string, again: () => void): void => {
  const duration = SnackbarManager.USER_DISMISS;
  const { personId } = getContextInfo();
  const stop = subscribe((context) => {
    if (context.personId !== personId) SnackbarManager.show(message, { duration });
  });
  SnackbarManager.show(message, {
    duration,
    action: { text: t("Try again"), onPress: again },
    onFinished: stop,
  });
};
