/*
 * Describes the peripherals to the app as an area, with the reducers of its state and the task
 * that runs the device manager.
 */
import type { Area } from "../components/Area";
import { deviceManagerReducer } from "./state/deviceManager";
import { printerLabelSizesReducer } from "./state/printerLabelSizes";
import { printersReducer } from "./state/printers";
import { printerSettingsReducer } from "./state/printerSettings";
import { printerSetupReducer } from "./state/printerSetup";

export const peripherals: Area = {
  name: "peripherals",
  slices: {
    deviceManager: deviceManagerReducer,
    printers: printersReducer,
    printerLabelSizes: printerLabelSizesReducer,
    printerSettings: printerSettingsReducer,
    printerSetup: printerSetupReducer,
  },
  // The module of the task is asked for when this is called, not when the area is set up.
  deviceTasks: async () => ({ deviceManager: (await import("./tasks/deviceManager")).startDeviceManager }),
};
