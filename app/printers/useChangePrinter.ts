import { logLabels } from "../core/logging";
import { t } from "../core/translator";
import { useSave } from "../graphql/client";
import { changePrinter } from "../printing/printers/printerMutations";

/** What people set on a printer holds at once. When it could not be stored, they hear of it, and the former setting is back. */
export const useChangePrinter = () =>
  useSave(changePrinter, {
    isTap: true,
    event: "PRINTER_NOT_CHANGED",
    text: t("The printer's settings could not be saved. It has its former ones again."),
    log: logLabels,
  });
