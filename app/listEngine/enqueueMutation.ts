import { createQueue } from "../platform/createQueue";

/**
 * Runs mutations that change answers or complete lists and work orders one at a time, in the order of their calls.
 * Inside a job, never wait for another one: it would wait for this job, for ever.
 */
const inTurn = createQueue();

export const enqueueMutation = <Args extends readonly unknown[], Result>(
  mutate: (...args: Args) => Promise<Result>,
  ...args: Args
): Promise<Result> => inTurn(() => mutate(...args));
