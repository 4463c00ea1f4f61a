import { buffers, channel } from "redux-saga";
import { call } from "typed-redux-saga";
import { effectResult, type Outcome, type Step } from "../../core/async/effectResult";
import { createDynamicStore } from "../../core/store/dynamicStore";
import { deviceSettingsReducer } from "../../state/settings/deviceSettings";
import { syncInfoReducer } from "../../state/syncInfo";
import { deviceManagerReducer } from "../state/deviceManager";
import { printerLabelSizesReducer } from "../state/printerLabelSizes";
import { deviceManagerSaga } from "../tasks/deviceManager";
import type { DeviceDescription } from "./devices";
import { deviceDiscovered, discoveryEnded, type DiscoveryEvent, discoveryStarted } from "./discoveryEvents";
import type { DeviceInterface, DeviceInterfaces, InterfaceHooks } from "./interfaces";

/** An interface without hardware. It succeeds at once in everything, and finds the given devices. */
export const madeUpInterface = (
  hooks: Partial<InterfaceHooks> = {},
  found: readonly DeviceDescription[] = [],
): DeviceInterface => {
  const succeed = () => call(async () => undefined);
  const search = () => {
    const events = channel<DiscoveryEvent>(buffers.expanding());
    for (const event of [discoveryStarted(), ...found.map(deviceDiscovered), discoveryEnded()])
      events.put(event);
    return events;
  };
  return {
    hooks: {
      init: succeed,
      startDiscovery: () => call(search),
      connect: succeed,
      send: succeed,
      ping: succeed,
      disconnect: succeed,
      ...hooks,
    },
  };
};

/** A running device manager with these interfaces, and what happened in the store. */
export const runDeviceManager = (interfaces: DeviceInterfaces) => {
  const actions: { readonly type: string; readonly payload?: unknown }[] = [];
  const errors: Error[] = [];
  const store = createDynamicStore({
    reducers: {
      deviceManager: deviceManagerReducer,
      deviceSettings: deviceSettingsReducer,
      printerLabelSizes: printerLabelSizesReducer,
      syncInfo: syncInfoReducer,
    },
    middleware: [
      () => (next) => (action) => {
        actions.push(action as (typeof actions)[number]);
        return next(action);
      },
    ],
    onUncaughtError: (error) => void errors.push(error),
  });
  const task = store.runTask(() => deviceManagerSaga(interfaces));
  return {
    store,
    actions,
    errors,
    /** Gives the result of the step, or fails as it does. */
    async run<Result>(step: Step<Result>): Promise<Result> {
      const { err, res }: Outcome<Result> = await store.runTask(() => effectResult(step)).toPromise();
      if (err) throw err;
      return res as Result;
    },
    stop: () => task.cancel(),
  };
};
