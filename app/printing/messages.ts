/*
 * Holds the closed list of reasons why printing fails, and the text shown for each. Other code
 * passes the codes around and asks codeToMessage for the words only when something is to be shown.
 */
import { enumOf } from "../core/records/enumOf";
import { t } from "../core/translator";

/** Why a printer does not print. */
export const MESSAGE_CODES = enumOf(
  "PRINTER_UNAVAILABLE",
  "PRINTER_USB_CONNECTION",
  "PRINTER_NOT_CONNECTED",
  "GENERAL_ERROR",
  "NOT_CONFIRMED",
  "PAPER_OUT",
  "PRINTER_PAUSED",
  "PRINTER_BUFFER_FULL",
  "PARTIAL_FORMAT",
  "PRINTER_LID_OPEN",
  "GENERAL_STATUS_ERROR",
);
/**
 * Derived from the list, so a new code is added there. The switch below has no default, so under
 * strict null checks the compiler then asks for its case.
 */
export type MessageCode = keyof typeof MESSAGE_CODES;

/** The text for a code, translated. */
export const codeToMessage = (code: MessageCode, printerName?: string | null): string => {
  // The name is passed beside the text and not built into it, so the text handed to t is the same
  // for all printers.
  const values = { printerName: printerName ?? "" };
  switch (code) {
    case "PRINTER_UNAVAILABLE":
      // An empty name counts as none. The text then speaks of the label size, as there is no
      // printer to name.
      return printerName
        ? t("Printer not found. Check to make sure it’s turned on. (%{printerName})", values)
        : t(
            "A printer set to this label size was not found. Check to make sure it’s turned on or change printer settings.",
          );
    case "PRINTER_USB_CONNECTION":
      return t(
        "Printer not found. Check to make sure it’s turned on and connected via USB. (%{printerName})",
        values,
      );
    // These two read the same to people. The codes stay distinct for the queue and the log.
    case "PRINTER_NOT_CONNECTED":
    case "GENERAL_ERROR":
      return printerName
        ? t(
            "Printer not found. Check to make sure it’s turned on and connected in printer settings. (%{printerName})",
            values,
          )
        : t("Printer not found. Check to make sure it’s turned on and connected in printer settings.");
    // The outcome is unknown here, so the text asks for a look first: trying again at once could
    // give a second label.
    case "NOT_CONFIRMED":
      return t(
        "The printer has not confirmed the label. It may have come out all the same: have a look before you try again. (%{printerName})",
        values,
      );
    case "PAPER_OUT":
      return t("Out of labels. Replace label spool to resume printing. (%{printerName})", values);
    // A full buffer is told as a pause.
    case "PRINTER_PAUSED":
    case "PRINTER_BUFFER_FULL":
      return t("Printer paused. Labels will resume printing when no longer paused. (%{printerName})", values);
    case "PRINTER_LID_OPEN":
      return t("Printer lid is open. Close lid to resume printing. (%{printerName})", values);
    case "PARTIAL_FORMAT":
    case "GENERAL_STATUS_ERROR":
      return t("Printer error. Restart printer and try again. (%{printerName})", values);
  }
};
