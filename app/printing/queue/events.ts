// The names and fields of log entries about print jobs.

export const PRINT_JOB_EVENTS = {
  LABEL_PRINT_JOB_START: "LabelPrintJobStart",
  LABEL_PRINT_JOB_NOT_SENT: "LabelPrintJobNotSent",
  LABEL_PRINT_JOB_FAILED: "LabelPrintJobFailed",
  LABEL_PRINT_JOB_SUCCESS: "LabelPrintJobSuccess",
} as const;

export const JOB_FAILED_REASONS = {
  NO_PRINTER_FOR_LABEL_SIZE: "NoPrinterForLabelSize",
  PRINTER_NOT_FOUND: "PrinterNotFound",
  FAILED_TO_OBTAIN_PRINTER_STATUS: "FailedToObtainPrinterStatus",
  PRINTER_NOT_READY: "PrinterNotReady",
  SEND_LABEL_ERROR: "SendLabelError",
  GENERAL_ERROR: "GeneralError",
} as const;

// In place of an id that is missing.
export const PERSON_ID_NOT_AVAILABLE = "PersonIdNotAvailable";
export const PRINTER_ID_NOT_AVAILABLE = "PrinterIdNotAvailable";
export const LABEL_ID_NOT_AVAILABLE = "LabelIdNotAvailable";
