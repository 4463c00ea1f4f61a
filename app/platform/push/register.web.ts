import { clock } from "../clock";
import type { PushSettings } from "./types";

/** Milliseconds. A browser that can't reach its maker's service tries for ever. */
const LONGEST_WAIT = 20_000;

async function subscribe(serverKey: string): Promise<PushSubscription> {
  const registration = await navigator.serviceWorker.getRegistration();
  if (!registration) throw new Error("Without its service worker this page cannot be reached");
  const { pushManager } = registration;
  try {
    return await pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: serverKey });
  } catch (error) {
    // A subscription for an earlier key of the server would stand in the way for ever.
    if (!(await (await pushManager.getSubscription())?.unsubscribe())) throw error;
    return pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: serverKey });
  }
}

/** Gives the subscription as JSON for a token: the address at the browser's push service, and the keys for what is sent. */
export async function register({ serverKey, onRegister, onRegistrationError }: PushSettings): Promise<void> {
  const registered = subscribe(serverKey).then((subscription) =>
    onRegister({ token: JSON.stringify(subscription) }),
  );
  const givenUp = new Promise<never>((_resolve, reject) => {
    clock.setTimeout(() => reject(new Error("The browser's push service does not answer")), LONGEST_WAIT);
  });
  try {
    await Promise.race([registered, givenUp]);
  } catch (error) {
    onRegistrationError(error);
    throw error;
  }
}
