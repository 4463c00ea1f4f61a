import { checkIsMobile } from "../../components/theme/isMobile";
import { getDeviceModel, getCodePushPatchVersion } from "../../core/application/appInfo";
import { device } from "../../platform/device";
import { screen } from "../../platform/screen";

// Field names in the configuration record and at the log service.
const CFG_APP_ID = "appId";
const CFG_APP_VERSION = "appVersion";
const CFG_OS_TYPE = "osType";
const CFG_OS_VERSION = "osVersion";
const CFG_DEVICE_MFG = "deviceMfg";
const CFG_DEVICE_MODEL = "deviceModel";
const CFG_DEVICE_IS_MOBILE = "isMobile";
export const CFG_DEVICE_ID = "deviceId";

export type ConfigRecord = Readonly<Record<string, string | boolean>>;

/** The version with its patch: "3.120.5-12" is the twelfth. */
const getVersion = async (): Promise<string> => {
  const { version } = device.info;
  try {
    const patch = await getCodePushPatchVersion();
    return patch ? `${version}-${patch}` : version;
  } catch {
    return version;
  }
};

let record: Promise<ConfigRecord> | undefined;

const build = async (): Promise<ConfigRecord> => {
  const { info } = device;
  return {
    [CFG_APP_ID]: info.bundleId,
    [CFG_APP_VERSION]: await getVersion(),
    [CFG_OS_TYPE]: info.systemName,
    [CFG_OS_VERSION]: info.systemVersion,
    [CFG_DEVICE_MFG]: info.manufacturer,
    [CFG_DEVICE_MODEL]: getDeviceModel(),
    [CFG_DEVICE_IS_MOBILE]: checkIsMobile(screen.width()),
  };
};

/** The versions of application and device. They are read once, since they don't change during a run. */
export const configLogData = (): Promise<ConfigRecord> => (record ??= build());
