import type { Store } from "redux";
import type { State } from "../../core/store/state";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { parseLabelSize } from "../../peripherals/printers/labelSize";
import { isOff, PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectCloudPrinters, selectUtilityLabelSize } from "../../peripherals/state/printers";
import { choosePrinter, hasPaper, hasStock } from "../../printing/printers/usualPrinter";
import { addToPrintQueue } from "../../printing/queue/addToPrintQueue";
import { JOB_FAILED_REASONS, PRINT_JOB_EVENTS, PRINTER_ID_NOT_AVAILABLE } from "../../printing/queue/events";
import {
  type getPlace,
  getPrintObject,
  logPrintStart,
  nameOfPaper,
} from "../../printing/queue/getPrintObject";
import { readVersions } from "../../printing/queue/readVersions";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import { takesSizeOfPaper } from "../utilityLabels/fitToPaper";
import { checkIsPrinterReadyToPrint, findPapers, isCloudPrinter, type Paper } from "./choosePrinters";
import { createPrintJob, type PrintJob } from "./printJob";
import type { Media, PrintRequest } from "./PrintRequest";
import { findAgain, findPresent, findState } from "./waitForPrinters";

/** Windows that tell people why nothing is printed. Each promise resolves when the window is closed. */
export interface Refusals {
  noPrintersConnected(): Promise<unknown>;
  noPrinterForLabelSize(labelSize: string): Promise<unknown>;
  /** For labels that are as large as the paper, while nobody has chosen its size. */
  noPaperSize(): Promise<unknown>;
  /** Lets people choose a printer for labels of this size. Gives its id, if they do. */
  assignPrinter(labels: {
    readonly labelSize: string;
    readonly mediaProfile?: Media | null;
    readonly printers: readonly PrinterDevice[];
  }): Promise<string | undefined>;
  printerNotReady(printerStatus: PrinterStatus, printer: PrinterDevice, labels: number): Promise<unknown>;
  /** For errors without an explanation. */
  failed(): void;
}

interface Outcome {
  readonly success: boolean;
}

const NO_FITTING_PRINTER = "PRINTER NOT FOUND";

/** Leaves out the labels' templates, which are too large for the log. */
const forLog = ({ id, jobs, numberToPrint, isCollated, personId }: PrintJob) => ({
  id,
  jobs,
  numberToPrint,
  isCollated,
  personId,
});

/** Puts labels into the queue of this device's printers, or tells people why that isn't possible. */
export async function printLocally(
  request: PrintRequest,
  place: Awaited<ReturnType<typeof getPlace>>,
  store: Pick<Store<State>, "getState" | "dispatch" | "subscribe">,
  refusals: Refusals,
): Promise<Outcome> {
  const { getState, dispatch } = store;
  const { count = 1, labels, selectedPrinter: [selected] = [] } = request;
  const paper = parseLabelSize(selectUtilityLabelSize(getState()) || selected?.labelSize);
  if (!paper && labels.some(takesSizeOfPaper)) {
    await refusals.noPaperSize();
    return { success: false };
  }
  const job = createPrintJob(request, { personId: place.location.employeeId, paper });
  const [first] = job.jobs;
  if (count < 1 || !first) return { success: true };

  // The company may change a label while people are asked for a printer.
  const versions = await readVersions(job.labels, job.renderContext, dbManager.connections.read);

  const refuse = async (
    reason: string,
    told: Promise<unknown> | undefined,
    printer?: PrinterDevice,
  ): Promise<Outcome> => {
    const log = logPrintStart(printer && { [printer.labelSize ?? ""]: printer }, job);
    log(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_NOT_SENT, {
      labelJob: forLog(job),
      reason,
      ...(printer && {
        printerName: printer.printerName,
        printerId: printer.databaseId ?? PRINTER_ID_NOT_AVAILABLE,
        printerSerial: printer.serial,
        printerFirmware: printer.firmware,
      }),
    });
    await told;
    return { success: false };
  };
  const { NO_PRINTER_FOR_LABEL_SIZE, PRINTER_NOT_FOUND } = JOB_FAILED_REASONS;

  const printers = await findAgain(store);
  const connected = printers.filter((printer) => printer.connected.length > 0);
  const { labelSize } = first;
  if (connected.length === 0) {
    // Printers of other devices can be reached only with a connection.
    const others = selectIsDeviceOnline(getState()) ? selectCloudPrinters(getState()) : [];
    const isConfigured = [...printers, ...others].some((printer) => printer.labelSize === labelSize);
    return others.length === 0 || isConfigured
      ? refuse(PRINTER_NOT_FOUND, refusals.noPrintersConnected())
      : refuse(NO_PRINTER_FOR_LABEL_SIZE, refusals.noPrinterForLabelSize(labelSize));
  }

  /** Gives the printer that people have chosen. One that first needs a new roll isn't meant for this print. */
  const assignPrinter = async (
    { labelSize, mediaProfile }: Paper,
    offered: readonly PrinterDevice[] = connected,
  ): Promise<PrinterDevice | undefined> => {
    const stocks = labels.map(({ template }) => template.media);
    const printerId = await refusals.assignPrinter({
      labelSize,
      mediaProfile: stocks.find((stock) => stock?.id === mediaProfile),
      printers: offered,
    });
    if (printerId) request.onPrinterChosen?.(printerId);
    const chosen = offered.find(({ id }) => id === printerId);
    return chosen && hasPaper(chosen, labelSize, mediaProfile) ? findState(chosen, store) : undefined;
  };
  const papers = findPapers(job.jobs, printers);
  const missing = papers.find((paper) => paper.printers.length === 0);
  if (missing) return refuse(NO_PRINTER_FOR_LABEL_SIZE, assignPrinter(missing));

  // The chosen printer may have run out of paper since, or have got other labels, so it counts as it is now.
  const current = selected && (printers.find(({ id }) => id === selected.id) ?? selected);
  const selectedHere = current && !isCloudPrinter(current) ? current : undefined;
  const other = current && papers.find((paper) => paper.labelSize !== current.labelSize);
  const own = other ? await assignPrinter(other) : selectedHere;
  if (other && !own) return refuse(NO_FITTING_PRINTER, undefined, selectedHere);

  const ready: Record<string, PrinterDevice> = {};
  for (const paper of papers) {
    const { labelSize, mediaProfile } = paper;
    const choose = (among: readonly PrinterDevice[]) =>
      own
        ? among.find(({ id }) => id === own.id)
        : choosePrinter(among, labelSize, selectDevicePreferences(getState()), mediaProfile);
    const { printer: wanted, offered } = await findPresent(paper.printers, choose, store);
    const mayStandIn = (other: PrinterDevice) =>
      checkIsPrinterReadyToPrint(other) && hasStock(other, mediaProfile);
    const isOpen = !wanted || (isOff(wanted) && offered.some(mayStandIn));
    const printer = isOpen ? await assignPrinter(paper, offered) : wanted;
    if (!printer) return refuse(wanted?.printerStatus ?? NO_PRINTER_FOR_LABEL_SIZE, undefined, wanted);
    if (!checkIsPrinterReadyToPrint(printer)) {
      const { printerStatus = PrinterStatus.UNKNOWN } = printer;
      const told = refusals.printerNotReady(printerStatus, printer, count * labels.length);
      return refuse(printerStatus, told, printer);
    }
    ready[nameOfPaper(paper)] = printer;
  }
  const log = logPrintStart(ready, job);
  dispatch(addToPrintQueue(await getPrintObject({ ...job, versions }, ready, job.labels, log, place)));
  return { success: true };
}
