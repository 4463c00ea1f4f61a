import { device } from "../platform/device";

/** Android names its models; elsewhere the maker's code says more. */
export const getDeviceModel = (): string =>
  device.info.platform === "android" ? device.info.model : device.info.deviceId;
