import { pause } from "./pause";

/** Milliseconds, for screens that never say that they are shown. */
export const LONGEST_WAIT = 2000;

let tell = () => {};
const shown = new Promise<void>((resolve) => (tell = resolve));

/** A screen says that it shows what the person came for. */
export const firstScreenIsShown = (): void => tell();

/** For work of which the first screen needs nothing, not even its code: it waits until that screen is shown. */
export const afterFirstScreen = (): Promise<void> => Promise.race([shown, pause(LONGEST_WAIT)]);
