import type { Area } from "../components/Area";
import { deviceManagerReducer } from "./state/deviceManager";
import { printerSettingsReducer } from "./state/printerSettings";

export const peripherals: Area = {
  name: "peripherals",
  slices: { deviceManager: deviceManagerReducer, printerSettings: printerSettingsReducer },
  deviceTasks: async () => (await import("./tasks/deviceManager")).startDeviceManager,
};
