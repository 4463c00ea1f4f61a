/** Does the work that it is given one after another. A failure is its caller's; the next work is done all the same. */
export const createQueue = () => {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(() => work());
    last = result.catch(() => {});
    return result;
  };
};
