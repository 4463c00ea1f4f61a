import type { Tasks } from "../../core/store/moduleTasks";
import { printerSettingsTask } from "../commands/readOuts";
import { printerLabelSizeSaga } from "../printers/labelSizes";
import { logUsbConnectivityMetrics } from "../printers/usbHeartbeat";
import { usbPrinters } from "../printers/usbPrinters";
import { utilityLabels } from "../printers/utilityLabelSize";
import { legacyPrinterStatusCheckSaga } from "../status/legacyStatusChecks";
import { statusCheckTaskManager } from "../status/statusWorker";
import { printerCommands, printers } from "./printers";
import { printTask } from "./printJobs";

/** The background tasks for printing, which run while the device is at a location. */
export const printingTasks: Tasks = {
  printers,
  usbPrinters,
  printerCommands,
  statusCheckTaskManager,
  legacyPrinterStatusCheckSaga,
  logUsbConnectivityMetrics,
  printerLabelSizeSaga,
  utilityLabels,
  printTask,
  printerSettingsTask,
};
