import { probeNames } from "../../app/platform/bluetoothLowEnergy/kinds";
import type { ProbeModel } from "../probes/virtualProbe";

/** The probes that lie about in the demo's kitchen. */
export const probesInUse: readonly ProbeModel[] = [
  {
    deviceUuid: "virtual-thermometer",
    name: `${probeNames.CA} 0417`,
    serial: "0417",
    measures: "temperature",
  },
  { deviceUuid: "virtual-spare", name: `${probeNames.CA} 0522`, serial: "0522", measures: "temperature" },
  { deviceUuid: "virtual-oil-tester", name: probeNames.PB_TPM, serial: "", measures: "oil" },
];
