import { eventChannel, type Task } from "redux-saga";
import { cancel, fork, put, type SagaGenerator, take } from "typed-redux-saga";
import { deviceConnected, deviceDisconnected } from "../state/deviceManager";
import { getInterface } from "./interfaces";

type Connection = ReturnType<typeof deviceConnected>["payload"];

function* waitForDisconnect({ device, iface }: Connection): SagaGenerator<void> {
  const watch = getInterface(iface)?.onDisconnected;
  if (!watch) return;
  const ended = eventChannel<true>((emit) => watch(device, () => emit(true)));
  try {
    yield* take(ended);
    yield* put(deviceDisconnected(device, [iface]));
  } finally {
    ended.close();
  }
}

/** Notes when the connection to a device ends by itself. */
export function* connectionStateSaga(): SagaGenerator<never> {
  const watches = new Map<string, Task>();
  for (;;) {
    const { payload } = yield* take(deviceConnected);
    // Interfaces report a connection at every send. Each time the device is watched anew, since it may have another
    // address by now.
    const key = `${payload.iface} ${payload.device.id}`;
    const before = watches.get(key);
    if (before) yield* cancel(before);
    watches.set(key, yield* fork(waitForDisconnect, payload));
  }
}
