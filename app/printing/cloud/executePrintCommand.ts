import type { CommandHandler } from "../../core/application/AppCommandRouter";
import { isRecord, type JsonRecord } from "../../core/records/json";
import type { State } from "../../core/store/state";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDevicesByLabelSize } from "../../peripherals/state/configuredPrinters";
import { clock, type TimerHandle } from "../../platform/clock";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { MESSAGE_CODES } from "../messages";
import { choosePrinter } from "../printers/usualPrinter";
import { addToPrintQueue } from "../queue/addToPrintQueue";
import { getPlace, getPrintObject, type LabelPrint, logPrintStart } from "../queue/getPrintObject";
import type { PrintProfiler } from "../queue/PrintObject";
import { getDefaultPrintProfiler } from "../queue/times";
import { clearAllJobs, finishedPrint, removeJob, sendJobError, STATUS } from "../state/printerQueue";
import { selectLabelFromQueue, selectPrintJobsInQueue } from "../state/printJobs";
import { askPrinter } from "../status/askPrinter";
import { formatProfiler } from "./formatProfiler";
import { readRequestedLabels, type RequestedLabel } from "./requestedLabels";

type Actions = Parameters<CommandHandler>[1];

/** The error when it isn't known whether the label was printed or still will be. */
export const NOT_CONFIRMED = "CLOUD_PRINTING_NOT_CONFIRMED";

/** The result for the device that has asked for the labels. */
interface PrintOutcome {
  readonly errorCode?: "CLOUD_PRINTING_ERROR" | "CLOUD_PRINTING_PRINTER_NOT_READY" | typeof NOT_CONFIRMED;
  readonly result?: JsonRecord;
}

/** Milliseconds for each label. Then the job is left to the people at the printer. */
const LONGEST_WAIT = 60_000;

/** The printer for a request of another device: the one that gets this device's own, or none where people would be asked. */
const selectPrinterDevice =
  (labelSize: string) =>
  (state: State): PrinterDevice | undefined =>
    choosePrinter(
      selectPrinterDevicesByLabelSize(labelSize)(state),
      labelSize,
      selectDevicePreferences(state),
    );

async function findReadyPrinter(labelSize: string, actions: Actions): Promise<PrinterDevice | null> {
  const find = () => actions.getState(selectPrinterDevice(labelSize));
  const known = await find();
  if (known) await askPrinter(known, await actions.getState(), actions.dispatchAction);
  const printer = await find();
  return printer?.printerStatus === PrinterStatus.READY ? printer : null;
}

/** Gives the times of the job, or why it was not printed. */
async function waitForJob(
  id: string,
  { getState, takeAction }: Actions,
): Promise<Pick<PrintOutcome, "errorCode"> & { readonly profiler?: PrintProfiler }> {
  const end = clock.now() + LONGEST_WAIT;
  let timer: TimerHandle;
  const isOver = new Promise((resolve) => (timer = clock.setTimeout(() => resolve(true), LONGEST_WAIT)));
  try {
    while (clock.now() < end) {
      // Subscribes before it reads the state, so that no change is missed.
      const changes = [finishedPrint, sendJobError, removeJob, clearAllJobs].map(takeAction);
      const entry = await getState(selectLabelFromQueue, id);
      if (entry?.status === STATUS.JOB_FINISHED) return { profiler: entry.payload.profiler };
      if (entry?.errorType === MESSAGE_CODES.NOT_CONFIRMED) return { errorCode: NOT_CONFIRMED };
      if (!entry || entry.status === STATUS.JOB_ERROR) return { errorCode: "CLOUD_PRINTING_ERROR" };
      await Promise.race([isOver, ...changes]);
    }
    return { errorCode: NOT_CONFIRMED };
  } finally {
    clock.clearTimeout(timer);
  }
}

interface Request {
  readonly quantity: number;
  readonly rasterizer?: string;
  /** Unix seconds. */
  readonly receivedTime?: number;
}

/**
 * The place without a person, so that the label's line for a name stays empty. The request doesn't say who has made the
 * food, and it wasn't the person who is signed in here.
 */
async function getPlaceOfNobody(): Promise<Awaited<ReturnType<typeof getPlace>>> {
  const { location, sourceDeviceId } = await getPlace();
  return { sourceDeviceId, location: { ...location, employeeId: undefined, employee: "" } };
}

async function printLabel(
  { labelId, labelSize, label }: RequestedLabel,
  printer: PrinterDevice,
  { quantity, rasterizer, receivedTime }: Request,
  actions: Actions,
): Promise<PrintOutcome> {
  const print: LabelPrint = {
    numberToPrint: quantity,
    jobs: [{ labelId, labelSize, rasterizer }],
    profiler: getDefaultPrintProfiler(),
  };
  const printers = { [labelSize]: printer };
  const log = logPrintStart(printers, print);
  const printObject = await getPrintObject(print, printers, [label], log, await getPlaceOfNobody());
  await actions.dispatchAction(addToPrintQueue(printObject));
  const positionInQueue = await actions.getState(selectPrintJobsInQueue);
  const { errorCode, profiler } = await waitForJob(printObject.id, actions);
  if (errorCode) return { errorCode };
  const deviceSideSyncDownReceived = receivedTime && receivedTime * 1000;
  const times = formatProfiler({ ...profiler, deviceSideSyncDownReceived });
  return { result: { positionInQueue, profiler: times } };
}

const recordOf = (value: unknown): JsonRecord => (isRecord(value) ? value : {});

/** Prints the labels one after another. If one fails, those before it count as printed. */
export async function executePrintCommand(data: JsonRecord, actions: Actions): Promise<PrintOutcome> {
  const labelIds = (data.labelIds ?? []) as readonly string[];
  const labels = await readRequestedLabels(dbManager.connections.read, labelIds);
  const ready = new Map<string, PrinterDevice | null>();
  for (const labelSize of new Set(labels.map((label) => label.labelSize)))
    ready.set(labelSize, await findReadyPrinter(labelSize, actions));
  const request: Request = {
    quantity: Number(data.quantity) || 1,
    rasterizer: typeof data.rasterizer === "string" ? data.rasterizer : undefined,
    receivedTime: Number(data.receivedTime) || undefined,
  };
  let result = recordOf(data.result);
  for (const label of labels) {
    const printer = ready.get(label.labelSize);
    if (!printer) return { errorCode: "CLOUD_PRINTING_PRINTER_NOT_READY", result };
    const { errorCode, result: printed } = await printLabel(label, printer, request, actions);
    if (errorCode) return { errorCode, result };
    result = {
      ...result,
      ...printed,
      profiler: { ...recordOf(result.profiler), ...recordOf(printed?.profiler) },
    };
  }
  return labels.length === labelIds.length ? { result } : { errorCode: "CLOUD_PRINTING_ERROR", result };
}
