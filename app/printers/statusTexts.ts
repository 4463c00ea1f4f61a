/*
 * Turns a printer's status into words for people. One table holds a function for each status, and
 * both exported functions look up their text there: one returns the title with the message, the
 * other only the title. The name to insert is chosen before the lookup, so the table deals with a
 * single value.
 */
import { t } from "../core/translator";
import type { PrinterStatus } from "../peripherals/printers/PrinterStatus";

/** Says what is wrong, and what to do. */
interface StatusMessage {
  /**
   * Never contains the printer's name, which is why the summary can pass an empty one and still
   * get a whole title.
   */
  readonly title: string;
  /**
   * Begins with or contains the printer's name. For PAPER_OUT, no name and the model ZT111, it
   * reads "ZT111 has no labels left. Put in a new roll and close the lid."
   */
  readonly message: string;
}

type Values = { readonly printer: string };

/**
 * The record type demands an entry for each status, so a new status does not compile until it has
 * a text. The entries are functions so that the translation happens when a text is asked for, not
 * when the module loads.
 */
const TEXTS: Readonly<Record<PrinterStatus, (values: Values) => StatusMessage>> = {
  READY: (values) => ({
    title: t("Ready to print"),
    message: t("%{printer} is ready to print.", values),
  }),
  // Means that nothing has been heard, unlike CONNECTION_ERROR below, whose text says that the
  // printer does not answer.
  UNKNOWN: (values) => ({
    title: t("Not heard from yet"),
    message: t("%{printer} has not said how it is. Check that it is turned on.", values),
  }),
  PRINTER_PAUSED: (values) => ({
    title: t("Paused"),
    message: t("%{printer} is paused. Press its pause button, and it goes on printing.", values),
  }),
  PRINTER_BUFFER_FULL: (values) => ({
    title: t("Busy with other labels"),
    message: t("%{printer} still has labels to print. Wait until they are out, then try again.", values),
  }),
  PARTIAL_FORMAT: (values) => ({
    title: t("Stuck in a label"),
    message: t("%{printer} received only a part of a label. Turn it off and on, then print again.", values),
  }),
  PRINTER_LID_OPEN: (values) => ({
    title: t("Lid open"),
    message: t("The lid of %{printer} is open. Press it down on both sides until it clicks.", values),
  }),
  PAPER_OUT: (values) => ({
    title: t("Out of labels"),
    message: t("%{printer} has no labels left. Put in a new roll and close the lid.", values),
  }),
  CONNECTION_ERROR: (values) => ({
    title: t("Printer not found"),
    message: t(
      "%{printer} does not answer. Check that it is turned on and connected in the same way as before.",
      values,
    ),
  }),
  UPDATING_FIRMWARE: (values) => ({
    title: t("Being updated"),
    message: t("%{printer} is being updated. It can take 15 minutes. Leave it turned on.", values),
  }),
  REBOOTING: (values) => ({
    title: t("Restarting"),
    message: t("%{printer} is restarting. It prints again in about 30 seconds.", values),
  }),
  RIBBON_OUT: (values) => ({
    title: t("Out of ribbon"),
    message: t("%{printer} has no ribbon left. Put in a new one and close the lid.", values),
  }),
  OVER_TEMPERATURE: (values) => ({
    title: t("Too hot"),
    message: t("%{printer} is too hot to print. Let it cool down for a few minutes.", values),
  }),
  UNDER_TEMPERATURE: (values) => ({
    title: t("Too cold"),
    message: t("%{printer} is too cold to print. Put it in a warmer place for a while.", values),
  }),
};

/** The message for a status. A printer without a name is called by its model. */
export const getStatusMessage = (
  printerStatus: PrinterStatus,
  printerName?: string | null,
  model?: string | null,
): StatusMessage => TEXTS[printerStatus]({ printer: printerName || model || t("The printer") });

/** The status in two or three words. */
export const getStatusSummary = (printerStatus: PrinterStatus): string =>
  TEXTS[printerStatus]({ printer: "" }).title;
