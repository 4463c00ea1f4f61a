import { call, fork, type SagaGenerator, takeEvery } from "typed-redux-saga";
import { pause } from "../app/core/async/pause";
import { usb } from "../app/peripherals/interfaces/usb/usb";
import { wifi } from "../app/peripherals/interfaces/wifi/wifi";
import { selectPrinterDeviceBySerial } from "../app/peripherals/state/printers";
import { configWifi, type WifiConfig } from "../app/peripherals/state/printerSetup";
import { deviceManagerSaga } from "../app/peripherals/tasks/deviceManager";
import { type Line, sockets } from "../app/platform/sockets";
import { addToPrintQueue } from "../app/printing/queue/addToPrintQueue";
import { sendWifiConfig } from "../app/printing/setup/wifiConfiguration";
import {
  finishedPrint,
  noteMissingLabels,
  retryAllJobs,
  sendJobError,
} from "../app/printing/state/printerQueue";
import { labelToImage } from "../app/rendering/labelToImage";
import type { openDevice } from "../app/testing/device.node";
import { labelNamed } from "../app/testing/labels";
import { plugIn } from "../app/testing/nearby.node";
import type { VirtualPrinter } from "../server/printers/virtualPrinter";

/** A label as its device knows it. */
export interface Print {
  /**
   * The drawn label in Base64, for each resolution of the printers: it may go to another one. Each label has another name, so
   * no two look the same.
   */
  readonly pictures: readonly string[];
  state: "waiting" | "printed" | "refused" | "missing";
}

/** Milliseconds in which the device finds a new printer. */
const TIME_TO_BE_FOUND = 10_000;

const lineTo = (printer: VirtualPrinter, onBytes: (bytes: Uint8Array) => void, onEnd: () => void): Line => {
  let isOpen = true;
  const end = () => {
    if (!isOpen) return;
    isOpen = false;
    conversation.close();
    onEnd();
  };
  const conversation = printer.converse({ answer: (text) => onBytes(Buffer.from(text, "latin1")), end });
  return {
    opened: Promise.resolve(),
    async write(text) {
      if (!isOpen) throw new Error("The line has ended");
      conversation.receive(Buffer.from(text));
    },
    end,
    cut: end,
  };
};

/**
 * Connects the device straight to the virtual printers. Real sockets would vary in speed, so a seed couldn't be
 * repeated.
 */
const standNear = (printers: readonly VirtualPrinter[]) => {
  sockets.connect = ({ address, port }, { onBytes, onEnd }) => {
    const printer = printers.find(({ model }) => model.address === address);
    if (printer?.isReachableAt(port)) return lineTo(printer, onBytes, onEnd);
    const fail = async () => {
      throw new Error("Nobody listens there");
    };
    return { opened: fail(), write: fail, end: onEnd, cut: onEnd };
  };
  sockets.ask = async ({ data }, milliseconds, onAnswer) => {
    const answers = printers.map((printer) => printer.answerSearch(Buffer.from(data)));
    for (const answer of answers) if (answer) onAnswer(answer);
    await pause(milliseconds);
  };
};

/** Starts the device's print queue with the virtual printers, and gives what people can do with it. */
export const preparePrinting = (
  device: Awaited<ReturnType<typeof openDevice>>,
  printers: readonly VirtualPrinter[],
) => {
  standNear(printers);
  const prints = new Map<string, Print>();
  const note =
    (state: Print["state"]) => (action: { readonly payload: { readonly id?: string | undefined } }) => {
      const print = prints.get(action.payload.id ?? "");
      if (print) print.state = state;
    };

  const tasks = function* (): SagaGenerator<void> {
    yield* takeEvery(finishedPrint, note("printed"));
    yield* takeEvery(sendJobError, note("refused"));
    yield* takeEvery(noteMissingLabels, note("missing"));
    yield* fork(deviceManagerSaga, { WiFi: wifi, USB: usb });
  };

  return {
    tasks,
    get isBusy() {
      return [...prints.values()].some(({ state }) => state === "waiting");
    },
    /** Prints a label, or does nothing while the device doesn't know the printer yet. */
    async print(name: string, serial: string): Promise<Print | undefined> {
      const printer = selectPrinterDeviceBySerial(serial)(device.state);
      if (!printer) return undefined;
      const label = labelNamed(name);
      const pictures: string[] = [];
      for (const dpi of new Set(printers.map(({ model }) => model.dpi))) {
        const { png = "" } = await labelToImage({ label, dpi });
        pictures.push(png.slice(png.indexOf(",") + 1));
      }
      const print: Print = { pictures, state: "waiting" };
      prints.set(name, print);
      device.dispatch(
        addToPrintQueue({
          id: name,
          numberToPrint: 1,
          jobs: [{ label, printer }],
          labels: [label],
          location: { location: { id: device.locationId } },
          printer,
          log: () => undefined,
        }),
      );
      return print;
    },
    /** Plugs a new printer in and sends it the network's password. `isPulled` unplugs it just before that. */
    setUp: (printer: VirtualPrinter, network: WifiConfig, isPulled: boolean) =>
      void device.start(function* () {
        const unplug = plugIn(printer);
        yield* call(pause, TIME_TO_BE_FOUND);
        const known = selectPrinterDeviceBySerial(printer.model.serial)(device.state);
        if (isPulled) unplug();
        if (known) yield* sendWifiConfig(configWifi(known.id, network));
        if (!isPulled) unplug();
      }),
    tryAgain() {
      for (const print of prints.values()) if (print.state === "refused") print.state = "waiting";
      device.dispatch(retryAllJobs());
    },
  };
};
