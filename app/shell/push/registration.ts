import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager, saveTogether } from "../../database";
import { device } from "../../platform/device";
import { push } from "../../platform/push";
import { selectDeviceAuthState, updateItem } from "../../state/auth/deviceAuth";

/** Asks for the permission, on systems where that can be done at any time. With it comes the device's token. */
export const requestPushNotificationPermissions = async (): Promise<void> => {
  try {
    await push.requestPermissions({ alert: true, badge: true, sound: true });
  } catch {
    // Without the permission the device just gets no messages.
  }
};

/** Stores the device's push token. The next synchronisation sends both rows to the server. */
export const handleOnRegister = async ({ token }: { readonly token: string }): Promise<void> => {
  const { deviceId, locationId, physicalDeviceId, pushToken } = await getState(selectDeviceAuthState);
  if (token === pushToken) return;
  const isNoted = await dbManager.withConnection(locationId, async (connection) => {
    const [hardware, devices] = connection.getRepositories("PhysicalDevice", "Device");
    const changes = { pushToken: token, platform: device.info.platform };
    if (physicalDeviceId) await hardware.updateWhere({ changes, where: { id: physicalDeviceId } });
    if (deviceId) await devices.updateWhere({ changes, where: { id: deviceId } });
    await saveTogether([hardware, devices]);
    return true;
  });
  if (isNoted) await dispatchAction(updateItem("pushToken", token));
};
