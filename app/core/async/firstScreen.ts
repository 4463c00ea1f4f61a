import { pause } from "./pause";

/** Milliseconds, for screens that never say that they are shown. Nobody waits a second time. */
export const LONGEST_WAIT = 2000;

let tell = () => {};
const shown = new Promise<void>((resolve) => (tell = resolve));

/** Called by a screen when it shows what the person came for. */
export const firstScreenIsShown = (): void => tell();

/**
 * Resolves when the first screen is shown. Work that this screen doesn't need waits for it, and so does loading its
 * code.
 */
export const afterFirstScreen = (): Promise<void> => Promise.race([shown, pause(LONGEST_WAIT).then(tell)]);
