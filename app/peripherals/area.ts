import type { Area } from "../components/Area";
import { printerSettingsReducer } from "./state/printerSettings";

export const peripherals: Area = {
  name: "peripherals",
  slices: { printerSettings: printerSettingsReducer },
};
