import { logLabels } from "../core/logging";
import { t } from "../core/translator";
import { useSave } from "../graphql/client";
import { changePrinter } from "../printing/printers/printerMutations";

/**
 * Changes settings of a printer, which apply at once. If saving fails, people are told, and the old settings return.
 */
export const useChangePrinter = ({ isTap = true } = {}) =>
  useSave(changePrinter, {
    isTap,
    event: "PRINTER_NOT_CHANGED",
    text: t("The printer's settings could not be saved. It has its former ones again."),
    log: logLabels,
  });
