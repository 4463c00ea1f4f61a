import type { Push, PushSettings } from "./types";

export type * from "./types";

let settings: PushSettings | undefined;
let token: string | null = null;

export const push: Push = {
  configure(given) {
    settings = given;
  },
  async requestPermissions() {
    if (token !== null) settings?.onRegister({ token });
    else settings?.onRegistrationError(new Error("There is no push service"));
  },
  inTap: null,
};

export const testPush = {
  /** What the push service gives this device from now on. Null while there is none. */
  setToken(next: string | null): void {
    token = next;
  },
  /** Somebody taps on a notification. Resolves with what the application says of it. */
  open: (data: unknown): Promise<string> =>
    new Promise((resolve) => settings?.onNotification({ data, finish: resolve })),
};
