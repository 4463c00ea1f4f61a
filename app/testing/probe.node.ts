import { onTestFinished } from "vitest";
import { type ProbeModel, VirtualProbe } from "../../server/probes/virtualProbe";
import { testBluetoothLowEnergy } from "../platform/bluetoothLowEnergy/index.node";
import { probeNames } from "../platform/bluetoothLowEnergy/kinds";

/** A thermometer near the device, until the test has ended. */
export function bringProbe(changes: Partial<ProbeModel> = {}): VirtualProbe {
  const probe = new VirtualProbe({
    deviceUuid: "probe",
    name: `${probeNames.CA} 0417`,
    serial: "0417",
    measures: "temperature",
    ...changes,
  });
  const { deviceUuid, name } = probe.model;
  const device = testBluetoothLowEnergy.add(deviceUuid, { name, services: probe.services });
  const stop = probe.connect({
    tell: (...value) => device.notify(...value),
    end: () => device.loseConnection(),
  });
  onTestFinished(() => {
    stop();
    device.remove();
  });
  return probe;
}
