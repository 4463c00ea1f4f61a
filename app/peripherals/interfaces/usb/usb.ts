import { call } from "typed-redux-saga";
import { usb as platform } from "../../../platform/usb";
import { ACTION_NAMES } from "../../deviceManager/constants";
import type { DeviceInterface } from "../../deviceManager/interfaces";
import { ErrorCode } from "../../errors/ErrorCode";
import { InterfaceErrors } from "../../errors/groups";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { listenUsbEvents, startDiscovery } from "./devices";
import { connect, ping, send } from "./exchange";

const init = () =>
  call(async () => {
    if (!platform.isSupported)
      throw new ErrorCode(InterfaceErrors.CODES.NOT_AVAILABLE, {
        action: ACTION_NAMES.INIT,
        interface: INTERFACE_TYPES.USB,
      });
  });

/** Devices that are plugged in. */
export const usb: DeviceInterface = {
  hooks: {
    init,
    startDiscovery,
    connect,
    send,
    ping,
    disconnect: ({ usbDevice }) => call(() => platform.disconnect(usbDevice?.id ?? "")),
  },
  listen: listenUsbEvents,
};
