/*
 * Turns USB events into a queue and works through it one event at a time. Listeners feed a channel
 * from the start, but handling begins once the printers are loaded, since the handlers look
 * devices up in the store. A detached event can only mark a printer as unreachable; the other
 * types lead to the setup of a new Zebra printer or to a status check of a configured one.
 */
import { buffers, type EventChannel, eventChannel } from "redux-saga";
import { put, type SagaGenerator, select, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logGeneral } from "../../core/logging";
import type { State } from "../../core/store/state";
import type { DeviceDescription, PrinterDevice } from "../../peripherals/deviceManager/devices";
import { usbEvents, UsbEventType } from "../../peripherals/interfaces/usb/usbEvents";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { isZebra } from "../../peripherals/state/configuredPrinters";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { deviceById, deviceByUsbId } from "../../peripherals/state/devices";
import { selectPrinterDeviceBySerial, synchronizePrinterStatus } from "../../peripherals/state/printers";
import { getPrinterDPI } from "../../peripherals/zebra/settings";
import { setupPrinter } from "../setup/setupPrinter";
import { waitForPrinters } from "./loadPrinters";

// Handles USB printers that people plug in and out.

type Payload = DeviceDescription & { readonly id?: string };
interface UsbEvent {
  readonly type: UsbEventType;
  readonly payload: Payload;
}

/** A channel that keeps all events until they are handled. */
const createUsbEventChannel = (): EventChannel<UsbEvent> =>
  eventChannel((emit) => {
    const listeners = Object.values(UsbEventType).map((type) => {
      // Kept in a constant because `off` needs the same function that `on` was given.
      const listener = (payload: Payload) => emit({ type, payload });
      usbEvents.on(type, listener);
      return () => usbEvents.off(type, listener);
    });
    // Runs when the channel is closed.
    return () => listeners.forEach((stop) => stop());
  }, buffers.expanding());

/**
 * Tries the USB id, then the device id, then the serial number. A lookup that finds nothing falls
 * through to the next one.
 */
const findDevice = (state: State, { id, serial, usbDevice }: Payload): PrinterDevice | undefined =>
  (usbDevice?.id ? deviceByUsbId(state, usbDevice.id) : undefined) ??
  (id ? deviceById(state, id) : undefined) ??
  (serial ? selectPrinterDeviceBySerial(serial)(state) : undefined);

function* handleUsbAttached({ type, payload }: UsbEvent): SagaGenerator<void> {
  const device = yield* select(findDevice, payload);
  if (!device) {
    logGeneral("INVARIANT_VIOLATION", {
      path: "printerEvents.saga > handleUsbAttached() > !foundDevice",
      json: JSON.stringify(payload),
    });
    return;
  }
  if (!isZebra(device)) return;
  if (!device.configuredPrinter) {
    // The second argument is true for a fresh plug-in and false for the other event types that get
    // here.
    yield* setupPrinter(device, type === UsbEventType.Attached);
    return;
  }
  const { id } = device;
  // Replaces the status from before, such as the CONNECTION_ERROR that unplugging leaves, before
  // the check is requested.
  yield* put(updateDevice(id, { printerStatus: PrinterStatus.UNKNOWN }));
  yield* put(synchronizePrinterStatus(id));
  const { res } = yield* effectResult(() => getPrinterDPI(id));
  // Without an answer, or without a cutter, the configuration stays as it is.
  if (res?.cutterInstalled) yield* put(updateDevice(id, { configuration: { cutterInstalled: true } }));
}

function* handleUsbDetached({ payload: { id = "" } }: UsbEvent): SagaGenerator<void> {
  const device = yield* select(deviceById, id);
  // False if USB is the sole connection listed, true if there is another besides it. A printer
  // that can still be reached that way keeps its status.
  const hasOtherWay = device?.connected.some((key) => key !== INTERFACE_TYPES.USB);
  if (device?.configuredPrinter && !hasOtherWay)
    yield* put(updateDevice(id, { printerStatus: PrinterStatus.CONNECTION_ERROR }));
}

/** Handles what people plug in and out, in the order in which it happened. No failure ends it. */
export function* usbPrinters(): SagaGenerator<never> {
  // Subscribes before the first wait, since people may plug a printer in while the others are being read.
  const events = createUsbEventChannel();
  try {
    yield* waitForPrinters();
    for (;;) {
      // The next event is taken after the handler has finished; until then it waits in the
      // channel's buffer.
      const event = yield* take(events);
      const { type } = event;
      const handle = type === UsbEventType.Detached ? handleUsbDetached : handleUsbAttached;
      const { err } = yield* effectResult(() => handle(event));
      if (err) logGeneral.error("USB event failed", err, { type });
    }
  } finally {
    // Also reached when the saga is cancelled, so no listeners stay behind.
    events.close();
  }
}
