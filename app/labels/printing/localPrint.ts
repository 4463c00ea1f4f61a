import type { Store } from "redux";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { parseLabelSize } from "../../peripherals/printers/labelSize";
import { isSilent, type PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectCloudPrinters, selectUtilityLabelSize } from "../../peripherals/state/printers";
import { choosePrinter } from "../../printing/printers/usualPrinter";
import { addToPrintQueue } from "../../printing/queue/addToPrintQueue";
import { JOB_FAILED_REASONS, PRINT_JOB_EVENTS, PRINTER_ID_NOT_AVAILABLE } from "../../printing/queue/events";
import { type getPlace, getPrintObject, logPrintStart } from "../../printing/queue/getPrintObject";
import type { JobLog } from "../../printing/queue/PrintObject";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import { takesSizeOfPaper } from "../utilityLabels/fitToPaper";
import {
  checkIsPrinterReadyToPrint,
  getDefaultPrinters,
  getPrintersForLabelsSize,
  isCloudPrinter,
  isReadyFor,
  type Paper,
} from "./choosePrinters";
import { createPrintJob, type PrintJob } from "./printJob";
import type { Media, PrintRequest } from "./PrintRequest";
import { askAgain, findAgain } from "./waitForPrinters";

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

type Printers = Readonly<Record<string, PrinterDevice>>;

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

  const refuse = async (
    reason: string,
    told: Promise<unknown>,
    log: JobLog = logPrintStart(undefined, job),
  ): Promise<Outcome> => {
    await told;
    log(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_NOT_SENT, { labelJob: forLog(job), reason });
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

  const assignPrinter = async (
    { labelSize, mediaProfile }: Paper,
    offered: readonly PrinterDevice[] = connected,
  ) => {
    const stocks = labels.map(({ template }) => template.media);
    const printerId = await refusals.assignPrinter({
      labelSize,
      mediaProfile: stocks.find((stock) => stock?.id === mediaProfile),
      printers: offered,
    });
    if (printerId) request.onPrinterChosen?.(printerId);
  };
  const { sizesWithPrinter, papersWithoutPrinter } = getPrintersForLabelsSize(job.jobs, printers);
  if (papersWithoutPrinter[0])
    return refuse(NO_PRINTER_FOR_LABEL_SIZE, assignPrinter(papersWithoutPrinter[0]));

  if (selected) {
    // The chosen printer may have run out of paper since, or have got other labels, so it counts as it is now.
    const current = printers.find(({ id }) => id === selected.id) ?? selected;
    const size = current.labelSize ?? "";
    const local = isCloudPrinter(current) ? undefined : { [size]: current };
    const other = Object.values(sizesWithPrinter).find(({ labelSize: needed }) => needed !== size);
    if (other) return refuse(NO_FITTING_PRINTER, assignPrinter(other), logPrintStart(local, job));
    if (local) return printOrRefuse(local);
  }
  const { chosen, undecided } = getDefaultPrinters(sizesWithPrinter, selectDevicePreferences(getState()));
  return undecided[0]
    ? refuse(NO_PRINTER_FOR_LABEL_SIZE, assignPrinter(undecided[0]))
    : printOrRefuse(chosen);

  /** What is known of a printer that takes no labels may be a minute old. */
  async function findState(known: PrinterDevice): Promise<PrinterDevice> {
    return checkIsPrinterReadyToPrint(known) ? known : askAgain(known, store);
  }

  /** Prints if all these printers are ready. */
  async function printOrRefuse(chosenPrinters: Printers): Promise<Outcome> {
    const log = logPrintStart(chosenPrinters, job);
    const ready: Record<string, PrinterDevice> = {};
    for (const [name, known] of Object.entries(chosenPrinters)) {
      const printer = await findState(known);
      const { printerStatus = "UNKNOWN", printerName, databaseId, serial, firmware } = printer;
      if (!checkIsPrinterReadyToPrint(printer)) {
        const paper = isSilent(printer) ? sizesWithPrinter[name] : undefined;
        const others = (paper?.printers ?? []).filter(({ id }) => id !== printer.id);
        const offered = [printer, ...(await Promise.all(others.map(findState)))];
        if (paper && !selected) {
          const preferences = selectDevicePreferences(getState());
          const usual = choosePrinter(offered, paper.labelSize, preferences, paper.mediaProfile);
          // The default printer may answer again, while the one that has stood in for it is off.
          if (usual?.isDefault && isReadyFor(usual, paper)) {
            ready[name] = usual;
            continue;
          }
        }
        log(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_NOT_SENT, {
          labelJob: forLog(job),
          reason: printerStatus,
          printerName,
          printerId: databaseId ?? PRINTER_ID_NOT_AVAILABLE,
          printerSerial: serial,
          printerFirmware: firmware,
        });
        if (paper && offered.some((one) => isReadyFor(one, paper))) await assignPrinter(paper, offered);
        else await refusals.printerNotReady(printerStatus, printer, count * labels.length);
        return { success: false };
      }
      ready[name] = printer;
    }
    dispatch(addToPrintQueue(await getPrintObject(job, ready, job.labels, log, place)));
    return { success: true };
  }
}
