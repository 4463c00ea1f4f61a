import { type AppCommand, AppCommandRouter } from "../../core/application/AppCommandRouter";
import { decodeCommand } from "../../core/application/decodeCommand";
import { attempt } from "../../core/async/attempt";
import { PUSH_KEY } from "../../core/constants";
import { logGeneral, serialiseError } from "../../core/logging";
import { isRecord, type JsonRecord } from "../../core/records/json";
import { push, type PushNotification } from "../../platform/push";

/** The server sends a link, and further values for it beside the link. */
const extractNotificationData = ({ data }: PushNotification) => {
  const { link, params } = isRecord(data) ? data : {};
  if (typeof link !== "string") throw new Error("The notification has no link");
  return { link, params: isRecord(params) ? params : {} };
};

/** Opens what a notification is about, now or as the first screen after the start. */
const handleNotification = async (notification: PushNotification): Promise<void> => {
  let link = "";
  let command: AppCommand | null = null;
  let params: JsonRecord = {};
  logGeneral("NOTIFICATION_HANDLED", { json: JSON.stringify(notification) });
  try {
    ({ link, params } = extractNotificationData(notification));
    command = decodeCommand(link, params);
    if (!command?.namespace) throw new Error("The link may not be followed");
    const followed = command;
    void attempt("NOTIFICATION_NOT_OPENED", () => AppCommandRouter.executeCommandAfterStartup(followed));
  } catch (error) {
    logGeneral("NOTIFICATION_HANDLER_FAILED", {
      "%error": JSON.stringify(serialiseError(error)),
      json: JSON.stringify({ link, command, params }),
    });
  }
  notification.finish("noData");
};

export const configurePushNotifications = (): void =>
  push.configure({
    serverKey: PUSH_KEY,
    // A failure is made up for by the next start, which registers the device again.
    onRegister: (registration) =>
      void import("./registration")
        .then(({ handleOnRegister }) => handleOnRegister(registration))
        .catch(() => {}),
    onNotification: (notification) => void handleNotification(notification),
    onAction: (notification) =>
      void logGeneral("NOTIFICATION_ACTION", { json: JSON.stringify(notification) }),
    // Ignored, since many devices have no push service.
    onRegistrationError() {},
  });
