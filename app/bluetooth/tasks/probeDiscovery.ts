import type { Action } from "redux";
import { buffers, type Channel } from "redux-saga";
import {
  actionChannel,
  flush,
  put,
  race,
  type SagaGenerator,
  select,
  take,
  takeEvery,
} from "typed-redux-saga";
import { bluetoothLowEnergy } from "../../platform/bluetoothLowEnergy";
import { DISCOVER_DURATION, PROBE_GROUP_ID } from "../probes/constants";
import { deviceNames, getDeviceConfigForName } from "../probes/models";
import type { Probe } from "../probes/Probe";
import {
  bleFound,
  cancelDeviceDiscovery,
  clearDevice,
  clearDevicesInGroup,
  discoverDevices,
  initializeBle,
  selectBleDiscoveryStatus,
  selectGroup,
} from "../state/ble";
import { updateConnectAttemptFlag, updatePeriodicFlag, updateProbeManualSelect } from "../state/probeActions";
import {
  connectAttemptFlagSelector,
  periodicFlagSelector,
  probeManualSelect,
  selectCurrentProbe,
} from "../state/probeSelectors";
import { initialize } from "../steps/ble";

/** Devices that went away would stay in the chooser for ever. */
function* clearOtherProbes(): SagaGenerator<void> {
  const { deviceUuid } = yield* select(selectCurrentProbe);
  if (!deviceUuid) {
    yield* put(clearDevicesInGroup(PROBE_GROUP_ID));
    return;
  }
  for (const other of yield* select(selectGroup, PROBE_GROUP_ID))
    if (other !== deviceUuid) yield* put(clearDevice(other));
}

/** The chooser begins with the current probe alone. */
export function* clearOtherProbesHandler(): SagaGenerator<void> {
  yield* takeEvery(updateProbeManualSelect, function* ({ payload: isOpen }) {
    if (!isOpen) return;
    yield* clearOtherProbes();
    // Nobody tells what people have allowed or switched on in the system's settings meanwhile.
    yield* put(initializeBle());
  });
}

function* shouldDiscover(): SagaGenerator<boolean> {
  if (yield* select(probeManualSelect)) return true;
  return (yield* select(periodicFlagSelector)) && !(yield* select(connectAttemptFlagSelector));
}

/** Other devices may have been found by somebody else's search. */
function handleProbeFound(
  foundProbes: Channel<Probe>,
  { payload: { name, deviceUuid = "" } }: ReturnType<typeof bleFound>,
): void {
  const device = getDeviceConfigForName(name);
  if (device) foundProbes.put({ deviceUuid, device });
}

/** Searches again and again for as long as somebody wants a probe. */
export function* probeDiscoverer(foundProbes: Channel<Probe>): SagaGenerator<void> {
  yield* takeEvery(bleFound, (action) => handleProbeFound(foundProbes, action));
  bluetoothLowEnergy.getDiscoveredDevices();
  const finishes = yield* actionChannel("BLE_DISCOVERY_FINISHED", buffers.sliding<Action>(1));
  for (;;) {
    if (!(yield* shouldDiscover())) {
      yield* take([updateProbeManualSelect.type, updatePeriodicFlag.type, updateConnectAttemptFlag.type]);
      continue;
    }
    if ((yield* initialize()).type !== "BLE_POWERED_ON") {
      yield* take("BLE_POWERED_ON");
      continue;
    }
    yield* flush(finishes);
    if ((yield* select(selectBleDiscoveryStatus)) === "BLE_DISCOVERY_STARTED") {
      yield* put(cancelDeviceDiscovery());
      yield* take(finishes);
    }
    if (!(yield* select(probeManualSelect))) yield* clearOtherProbes();
    yield* put(
      discoverDevices({
        timeout: DISCOVER_DURATION,
        deviceNameRegex: deviceNames.join("|"),
        groupId: PROBE_GROUP_ID,
      }),
    );
    yield* race({
      isOff: take("BLE_POWERED_OFF"),
      isOver: take(finishes),
      // A chooser has forgotten what the search found, and some platforms tell of each device only once.
      chooser: take(updateProbeManualSelect),
    });
  }
}
