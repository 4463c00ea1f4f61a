import { device } from "../../platform/device";
import { type Patch, updates } from "../../platform/updates";
import { APP_ID } from "../constants";

/** Android names its models; elsewhere the maker's code says more. */
export const getDeviceModel = (): string =>
  device.info.platform === "android" ? device.info.model : device.info.deviceId;

/** The id under which the platform's store lists the application. */
export const getAppId = (): string => (device.info.platform === "android" ? APP_ID.ANDROID : APP_ID.IOS);

let patch: Patch | null = null;
let isAsking = false;

/** The number of the running patch; nothing where none runs, or while somebody else is asking. */
export const getCodePushPatchVersion = async (): Promise<number | undefined> => {
  if (!patch) {
    if (isAsking) return undefined;
    isAsking = true;
    patch = await updates.runningPatch();
    isAsking = false;
  }
  const number = Number.parseInt(patch?.description ?? "", 10);
  return Number.isNaN(number) ? undefined : number;
};
