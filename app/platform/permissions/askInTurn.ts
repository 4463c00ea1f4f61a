import { appState } from "../appState";
import { clock, type TimerHandle } from "../clock";
import { createQueue } from "../createQueue";

/** Milliseconds within which an answer comes once the application is in front again. */
const ANSWER_COMES = 1000;

/** Takes the answer as it stands when the application is in front again and none has come: Android forgets some questions. */
async function untilAnswered<Answer>(
  ask: () => Promise<Answer>,
  readAnswer: () => Promise<Answer>,
): Promise<Answer> {
  let timer: TimerHandle;
  let stop = (): void => {};
  const forgotten = new Promise<void>((resolve) => {
    stop = appState.subscribe((state) => {
      clock.clearTimeout(timer);
      if (state === "active") timer = clock.setTimeout(resolve, ANSWER_COMES);
    });
  });
  try {
    return await Promise.race([ask(), forgotten.then(readAnswer)]);
  } finally {
    stop();
    clock.clearTimeout(timer);
  }
}

const inTurn = createQueue();

/**
 * Every request for a permission on Android goes through here, whichever library makes it. The system shows one at a time, and
 * another that comes meanwhile counts as refused for ever, though nobody has seen it.
 */
export const askInTurn = <Answer>(
  ask: () => Promise<Answer>,
  readAnswer: () => Promise<Answer>,
): Promise<Answer> => inTurn(() => untilAnswered(ask, readAnswer));
