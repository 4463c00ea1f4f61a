import type { ReactNode } from "react";
import { clock, type TimerHandle } from "../../platform/clock";
import { createListeners } from "../../platform/listeners";
import { messageTimer } from "../messageTimer";

export const SnackbarType = { Dark: "dark", Light: "light" } as const;
export type SnackbarType = (typeof SnackbarType)[keyof typeof SnackbarType];

const SHORT = 4000;
const LONG = 8000;
/** The message stays until the person closes it or a caller hides it. */
const USER_DISMISS = "USER_DISMISS";

interface SnackbarOptions {
  /** `SHORT`, `LONG`, `USER_DISMISS` or milliseconds. */
  readonly duration?: number | typeof USER_DISMISS;
  /** A second line. */
  readonly description?: string;
  readonly action?: { readonly text: string; readonly onPress: () => void };
  readonly type?: SnackbarType;
  readonly icon?: ReactNode;
  /** Called when the bar has gone, whatever ended it. */
  readonly onFinished?: () => void;
  /** Called when the person has closed it or its time is over, and not when another message takes its place. */
  readonly onSeen?: () => void;
}

export interface ShownSnackbar extends SnackbarOptions {
  readonly id: number;
  readonly message: string;
}

const changes = createListeners<void>();
let shown: ShownSnackbar | null = null;
let timer: TimerHandle;
let count = 0;

const replace = (next: ShownSnackbar | null): void => {
  const previous = shown;
  shown = next;
  clock.clearTimeout(timer);
  const duration = next?.duration ?? SHORT;
  if (next && duration !== USER_DISMISS) timer = messageTimer.start(close, duration);
  changes.tell();
  previous?.onFinished?.();
};

const close = (): void => {
  const closed = shown;
  closed?.onSeen?.();
  if (closed && shown === closed) replace(null);
};

/** Short confirmations and errors at the bottom of the screen, one at a time: a new one takes the place of the last. */
const SnackbarManager = {
  SHORT,
  LONG,
  USER_DISMISS,
  /** `message` is translated. */
  show: (message: string, options: SnackbarOptions = {}): void => {
    count += 1;
    replace({ ...options, id: count, message });
  },
  hide: (): void => {
    if (shown) replace(null);
  },
} as const;

export default SnackbarManager;

/** The present message, for the component that draws it. */
export const shownSnackbar = {
  get: (): ShownSnackbar | null => shown,
  subscribe: changes.add,
  /** For the person, who has read it. */
  close,
};
