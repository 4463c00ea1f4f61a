const isObject = (value: unknown): value is object => typeof value === "object" && value !== null;

/** Whether two plain values hold the same. Functions are equal to themselves alone. */
export const isDeepEqual = (one: unknown, other: unknown): boolean => {
  if (Object.is(one, other)) return true;
  if (!isObject(one) || !isObject(other)) return false;
  const keys = Object.keys({ ...one, ...other });
  return (
    Array.isArray(one) === Array.isArray(other) &&
    keys.every((key) => isDeepEqual(one[key as never], other[key as never]))
  );
};
