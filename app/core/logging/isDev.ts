declare const __DEV__: boolean | undefined;

/** A development build. */
export const isDev = (): boolean => typeof __DEV__ === "boolean" && __DEV__;
