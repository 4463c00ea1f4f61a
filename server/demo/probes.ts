import { probeNames } from "../../app/platform/bluetoothLowEnergy/kinds";
import type { NearbyDevice } from "../probes/bridge";
import { VirtualGateway } from "../probes/virtualGateway";
import { VirtualProbe } from "../probes/virtualProbe";

/** The probes in the demo's kitchen, and two gateways that are not set up yet. */
export const bringBluetoothDevices = (): readonly NearbyDevice[] => [
  new VirtualProbe({
    deviceUuid: "virtual-thermometer",
    name: `${probeNames.CA} 0417`,
    serial: "0417",
    measures: "temperature",
  }),
  new VirtualProbe({
    deviceUuid: "virtual-spare",
    name: `${probeNames.CA} 0522`,
    serial: "0522",
    measures: "temperature",
  }),
  new VirtualProbe({
    deviceUuid: "virtual-oil-tester",
    name: probeNames.PB_TPM,
    serial: "",
    measures: "oil",
  }),
  new VirtualGateway({
    deviceUuid: "virtual-gateway",
    name: "Gateway",
    macAddress: "6A:1B:2C:3D:4E:5F",
    serial: "KG-20417",
  }),
  new VirtualGateway({
    deviceUuid: "virtual-older-gateway",
    name: "Gateway",
    macAddress: "6A:1B:2C:3D:4E:60",
  }),
];
