/** Runs it again at once after a failure. The last error is the one that counts; `failures` takes the others. */
export const retryEffect = async <Result>(
  effect: () => Promise<Result>,
  tries = 3,
  failures: unknown[] = [],
): Promise<Result> => {
  for (let left = tries - 1; left > 0; left -= 1) {
    try {
      return await effect();
    } catch (error) {
      failures.push(error);
    }
  }
  return effect();
};
