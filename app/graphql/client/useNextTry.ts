import { useEffect, useEffectEvent, useState } from "react";
import { followTime } from "../../core/async/followTime";
import { HttpError } from "../../http/httpClient";
import { isTimedOut } from "../../http/isTimedOut";
import { isUnanswered } from "../../http/isUnanswered";
import { appState } from "../../platform/appState";
import { random } from "../../platform/random";
import type { QueryResult } from "./queryObserver";

/**
 * Seconds until a request that nobody answered is sent again: about ten, and different on each device, so that after an outage
 * they don't all ask at the same moment.
 */
export const UNTIL_NEXT_TRY = 8 + (random.bytes(1)[0] ?? 0) / 64;
const LONGEST_PAUSE = 8 * UNTIL_NEXT_TRY;

/** With this status a web server says that it has waited in vain for the server behind it. */
const GATEWAY_TIMEOUT = 504;

const hasRunOutOfTime = (error: unknown): boolean =>
  isTimedOut(error) || (error instanceof HttpError && error.response?.status === GATEWAY_TIMEOUT);

/**
 * Has a request that nobody answered sent again, some time after it has ended, while somebody sees the application. A server
 * that needs longer than the line allows goes on working on each of them, so after these the pause doubles.
 */
export const useNextTry = (
  sendAgain: () => void,
  { loading, error }: Pick<QueryResult<unknown>, "loading" | "error">,
): void => {
  const [latest, setLatest] = useState({ error, seconds: UNTIL_NEXT_TRY });
  if (error !== latest.error) {
    const seconds = hasRunOutOfTime(error) ? Math.min(2 * latest.seconds, LONGEST_PAUSE) : UNTIL_NEXT_TRY;
    setLatest({ error, seconds });
  }
  const { seconds } = latest;
  const onDue = useEffectEvent(() => sendAgain());
  useEffect(() => {
    if (loading || !isUnanswered(error)) return undefined;
    const stop = followTime(() => {
      if (appState.current() === "background") return;
      // The next pause begins when this request has ended.
      stop();
      onDue();
    }, seconds * 1000);
    return stop;
  }, [loading, error, seconds]);
};
