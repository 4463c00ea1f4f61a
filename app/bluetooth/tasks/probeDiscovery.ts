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

/** Empties the list for the chooser, where devices that went away would otherwise stay for ever. */
function* clearOtherProbes(): SagaGenerator<void> {
  const { deviceUuid } = yield* select(selectCurrentProbe);
  if (!deviceUuid) {
    yield* put(clearDevicesInGroup(PROBE_GROUP_ID));
    return;
  }
  for (const other of yield* select(selectGroup, PROBE_GROUP_ID))
    if (other !== deviceUuid) yield* put(clearDevice(other));
}

/** When the chooser opens, its list has only the current probe. */
export function* clearOtherProbesHandler(): SagaGenerator<void> {
  yield* takeEvery(updateProbeManualSelect, function* ({ payload: isOpen }) {
    if (!isOpen) return;
    yield* clearOtherProbes();
    // The adapter is asked again, since nobody reports changes in the system's settings.
    yield* put(initializeBle());
  });
}

function* shouldDiscover(): SagaGenerator<boolean> {
  if (yield* select(probeManualSelect)) return true;
  return (yield* select(periodicFlagSelector)) && !(yield* select(connectAttemptFlagSelector));
}

/** Offers a found device if its name is that of a probe. Searches of others may find other devices. */
function handleProbeFound(
  foundProbes: Channel<Probe>,
  { payload: { name, deviceUuid = "" } }: ReturnType<typeof bleFound>,
): void {
  const device = getDeviceConfigForName(name);
  if (device) foundProbes.put({ deviceUuid, device });
}

/** Searches again and again while somebody needs a probe. */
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
      // The list was just emptied, and some platforms report each device only once in a search. So a new one begins.
      chooser: take(updateProbeManualSelect),
    });
  }
}
