/**
 * Mutations that change answers, or complete lists and work orders, run one at a time, in the order of their calls.
 * A job never queues another one and waits for it: that one would wait behind it for ever.
 */
let last: Promise<unknown> = Promise.resolve();

export function enqueueMutation<Args extends readonly unknown[], Result>(
  mutate: (...args: Args) => Promise<Result>,
  ...args: Args
): Promise<Result> {
  const result = last.then(() => mutate(...args));
  // A failure is its caller's; the next job runs all the same.
  last = result.catch(() => {});
  return result;
}
