/*
 * Takes a probe from its choice to the point where its values arrive. First it lets go of whatever
 * other probe is connected or held and stops a running search, then it makes up to three complete
 * tries. Each try connects, finds the characteristics, configures, reads once and subscribes, and
 * stores the probe as the current one near its end. The flags in the store follow these phases and
 * are reset whether the tries succeed or not.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { logProbes } from "../../core/logging";
import { getErrorMessage } from "../../core/text/errorMessage";
import { cancelDeviceDiscovery, disconnectFromDevice, selectBleDiscoveryStatus } from "../state/ble";
import {
  storeCurrentProbe,
  triggerProbeAction,
  updateConfigurationFlag,
  updateConnectAttemptFlag,
  updateInfo,
  updatePeriodicFlag,
  updateSetUpPending,
} from "../state/probeActions";
import {
  isCurrentProbeConnected,
  selectCurrentProbe,
  selectHeldProbe,
  selectSetUpPending,
} from "../state/probeSelectors";
import { configure } from "./configure";
import { PROBE_MAX_CONFIGURE_ATTEMPTS } from "./constants";
import { leaveOutHidden } from "./leaveOutHidden";
import type { Probe } from "./Probe";
import {
  connect,
  disconnect,
  discoverProbeCharacteristics,
  discoverProbeServices,
  enableNotifications,
  read,
} from "./requests";

/** Leaves out the functions, for the log. */
const describe = ({ deviceUuid, device }: Partial<Probe>) => ({ deviceUuid, info: device?.info });

function* attempt(probe: Probe): SagaGenerator<void> {
  // The delay counts only as the very first step, and it is waited for again with each try.
  const [first] = probe.device?.configurations ?? [];
  if (first?.type === "CONNECT_DELAY") yield* call(pause, first.payload.delay);
  yield* connect(probe);
  const characteristics: string[] = [];
  // The characteristics of all services go into one list, since leaveOutHidden compares them
  // without their service.
  for (const service of yield* discoverProbeServices(probe))
    characteristics.push(...(yield* discoverProbeCharacteristics(probe, service)));
  const shown = leaveOutHidden(probe, characteristics);
  yield* put(updateConfigurationFlag(true));
  yield* configure(shown);
  // Skipped if configure throws. The flag then stays set until connectAndSubscribe clears it after
  // the last try.
  yield* put(updateConfigurationFlag(false));
  yield* read(shown);
  const { subscriptions = [], interactions = {} } = shown.device ?? {};
  for (const type of subscriptions) {
    const place = interactions[type];
    if (place) yield* enableNotifications(probe.deviceUuid, place.service, place.characteristic, type);
  }
  // Stores the probe as it was given, with the entries that were left out of "shown". A try that
  // fails earlier doesn't get here, so it doesn't make its probe the current one.
  yield* put(storeCurrentProbe(probe));
  yield* put(updateInfo());
  yield* put(updatePeriodicFlag(false));
  yield* put(triggerProbeAction("unlockTemperature"));
}

/** Tries several times. Gives whether one try has succeeded. */
function* tryToSetUp(probe: Probe): SagaGenerator<boolean> {
  for (let attempts = 0; attempts < PROBE_MAX_CONFIGURE_ATTEMPTS; attempts++)
    try {
      yield* attempt(probe);
      return true;
    } catch (error) {
      // The error ends here, and the loop begins again with connecting.
      logProbes("probeConfigure failed", { probe: describe(probe), error: getErrorMessage(error) });
    }
  return false;
}

/** Connects a probe that was found or chosen and sets it up, so that its readings arrive. It never fails. */
export function* connectAndSubscribe(probe: Probe): SagaGenerator<void> {
  yield* put(updatePeriodicFlag(false));
  const current = yield* select(selectCurrentProbe);
  const isConnected = yield* select(isCurrentProbeConnected);
  // A current probe without an id never counts as the same one.
  const isSame = current.deviceUuid === probe.deviceUuid;
  // The probe is in use already, unless its set-up was interrupted: then it would send nothing.
  if (isSame && isConnected && (yield* select(selectSetUpPending)) !== probe.deviceUuid) {
    yield* put(updateConnectAttemptFlag(false));
    return;
  }
  yield* put(updateConnectAttemptFlag(true));
  logProbes("probeConfigure", { probe: describe(probe) });
  const held = yield* select(selectHeldProbe);
  if (isConnected && !isSame && current.deviceUuid)
    yield* disconnect({ ...current, deviceUuid: current.deviceUuid });
  // One whose set-up was interrupted, or that people have left, would be kept from other devices.
  else if (held && held !== probe.deviceUuid) yield* put(disconnectFromDevice({ deviceUuid: held }));
  if ((yield* select(selectBleDiscoveryStatus)) === "BLE_DISCOVERY_STARTED")
    yield* put(cancelDeviceDiscovery());

  const isSetUp = yield* tryToSetUp(probe);
  // Reached when the tries have ended. If the saga is cancelled during them, a mark with this
  // probe's id remains, and the check above then sets the probe up anew.
  yield* put(updateSetUpPending(null));
  yield* put(updateConnectAttemptFlag(false));
  yield* put(updateConfigurationFlag(false));
  if (isSetUp) logProbes("probeConfigure success", { probe: describe(yield* select(selectCurrentProbe)) });
  else {
    yield* put(updatePeriodicFlag(true));
    // The last try may have failed after connecting, so the connection is given up.
    yield* disconnect(probe);
  }
}
