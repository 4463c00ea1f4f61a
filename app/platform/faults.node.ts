let watch: ((operation: string) => void) | undefined;

/** Called by each operation of storage before it has done anything. */
export const beforeStorage = (operation: string): void => watch?.(operation);

/** Lets a test count the operations, and fail any of them by throwing. */
export const testFaults = {
  watch(callback: (operation: string) => void): void {
    watch = callback;
  },
  release(): void {
    watch = undefined;
  },
};
