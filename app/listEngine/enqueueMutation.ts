import { createQueue } from "../core/async/createQueue";

/**
 * Mutations that change answers, or complete lists and work orders, run one at a time, in the order of their calls.
 * A job never queues another one and waits for it: that one would wait behind it for ever.
 */
const inTurn = createQueue();

export const enqueueMutation = <Args extends readonly unknown[], Result>(
  mutate: (...args: Args) => Promise<Result>,
  ...args: Args
): Promise<Result> => inTurn(() => mutate(...args));
