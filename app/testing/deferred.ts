/** A promise that the test settles. */
export const deferred = <Result>() => {
  let resolve: (result: Result) => void = () => {};
  let reject: (error: unknown) => void = () => {};
  const promise = new Promise<Result>((...handles) => ([resolve, reject] = handles));
  return { promise, resolve, reject };
};
