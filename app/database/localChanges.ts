/** Tells synchronisation that this device has something to send. */
const listeners = new Set<() => void>();

export const emitNewDirtyRecord = (): void => {
  for (const listener of listeners) listener();
};

/** Gives the function that ends it. */
export const onNewDirtyRecord = (listener: () => void): (() => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
