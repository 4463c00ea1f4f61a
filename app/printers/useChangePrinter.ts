import { logLabels } from "../core/logging";
import { t } from "../core/translator";
import { type SaveFailure, useSave } from "../graphql/client";
import { changePrinter, type PrinterSettings } from "../printing/printers/printerMutations";

const getFailure = (): SaveFailure => ({
  event: "PRINTER_NOT_CHANGED",
  text: t("The printer's settings could not be saved. It has its former ones again."),
  log: logLabels,
});

/**
 * Changes settings of a printer, which apply at once. If saving fails, people are told, and the old settings return.
 */
export const useChangePrinter = () => useSave(changePrinter, { ...getFailure(), isTap: true });

/** Does the same for settings that a form holds until somebody saves them. */
export const usePrinterForm = (id: string, settings: PrinterSettings) =>
  useSave((commit) => changePrinter(commit, id, settings), getFailure());
