import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager, saveTogether } from "../../database";
import { device } from "../../platform/device";
import { push } from "../../platform/push";
import { selectDeviceAuthState, updateItem } from "../../state/auth/deviceAuth";

/** Asks the person, on systems where that may come unasked for. The device's token comes after it. */
export const requestPushNotificationPermissions = async (): Promise<void> => {
  try {
    await push.requestPermissions({ alert: true, badge: true, sound: true });
  } catch {
    // The device does without.
  }
};

/** Tells the server how it reaches this device: both rows go up with the next synchronisation. */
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
