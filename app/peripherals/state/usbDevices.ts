import { createSelector } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";

/** A device on the tablet's USB socket. Without an answer `permission` is empty. */
export interface UsbDevice {
  readonly permission?: boolean | null;
}

/** The slice of the device manager, which comes with the printers. */
declare module "../../core/store/state" {
  interface State {
    readonly deviceManager?: { readonly usb: { readonly devices: readonly UsbDevice[] } };
  }
}

/** Whether something is plugged in that Android doesn't let the application use. */
export const selectUnauthorizedUsbDevice = createSelector(
  (state: State) => state.deviceManager?.usb.devices,
  (devices = []) => devices.some(({ permission }) => permission === false),
);
