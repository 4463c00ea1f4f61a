/** Runs it again at once after a failure. The last error is the one that counts. */
export const retryEffect = async <Result>(effect: () => Promise<Result>, tries = 3): Promise<Result> => {
  for (let left = tries - 1; left > 0; left -= 1) {
    try {
      return await effect();
    } catch {
      // The next try may have more luck.
    }
  }
  return effect();
};
