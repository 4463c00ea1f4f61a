import {
  addNotificationResponseReceivedListener,
  addPushTokenListener,
  clearLastNotificationResponse,
  DEFAULT_ACTION_IDENTIFIER,
  getDevicePushTokenAsync,
  getLastNotificationResponse,
  getPermissionsAsync,
  type NotificationResponse,
  requestPermissionsAsync,
  setNotificationHandler,
} from "expo-notifications";
import { askInTurn } from "../permissions/askInTurn";
import type { Push, PushSettings } from "./types";

export type * from "./types";

let settings: PushSettings | undefined;
/** Whether the person was asked for the permission. Tokens from before that are ignored. */
let isAsked = false;

export const push: Push = {
  configure(given) {
    settings = given;
    // Notifications are shown also while somebody works: the screen changes only when they tap on one.
    setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: true,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: true,
      }),
    });
    // The system can replace a token at any time.
    addPushTokenListener(({ data }) => isAsked && given.onRegister({ token: String(data) }));
    let opened: string | undefined;
    const deliver = ({ notification, actionIdentifier }: NotificationResponse) => {
      const { identifier, content } = notification.request;
      clearLastNotificationResponse();
      // The notification that launched the application can come twice: as the last response, and to the listener.
      if (identifier === opened) return;
      opened = identifier;
      const tell = actionIdentifier === DEFAULT_ACTION_IDENTIFIER ? given.onNotification : given.onAction;
      // The field `data` has what the server has sent as `body`.
      tell({ data: content.data, finish() {} });
    };
    addNotificationResponseReceivedListener(deliver);
    const launch = getLastNotificationResponse();
    if (launch) deliver(launch);
  },
  async requestPermissions({ alert, badge, sound }) {
    const { granted } = await askInTurn(
      () => requestPermissionsAsync({ ios: { allowAlert: alert, allowBadge: badge, allowSound: sound } }),
      getPermissionsAsync,
    );
    isAsked = true;
    if (!granted) return;
    try {
      // Also gives a token that the system had made before.
      const { data } = await getDevicePushTokenAsync();
      settings?.onRegister({ token: String(data) });
    } catch (error) {
      settings?.onRegistrationError(error);
    }
  },
  inTap: null,
};
