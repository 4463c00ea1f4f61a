interface Listeners<T> {
  /** Gives the function that takes the listener away again. */
  readonly add: (listener: (value: T) => void) => () => void;
  readonly tell: (value: T) => void;
}

export function createListeners<T>(): Listeners<T> {
  const listeners = new Set<(value: T) => void>();
  return {
    add(listener) {
      // One entry for each subscription, also when two of them share a function.
      const entry = (value: T) => listener(value);
      listeners.add(entry);
      return () => void listeners.delete(entry);
    },
    tell: (value) => [...listeners].forEach((listener) => listener(value)),
  };
}
