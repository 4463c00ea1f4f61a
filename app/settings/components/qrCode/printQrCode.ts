/*
 * Builds a small HTML page with the location's name, the QR code and its token, and hands it to
 * the platform's printing.
 */
import { t } from "../../../core/translator";
import { documentPrinting } from "../../../platform/documentPrinting";
import { escapeHtml } from "../../../platform/escapeHtml";

interface QrCodePage {
  readonly locationName: string;
  /** URL of the picture. */
  readonly picture: string;
  readonly token: string;
}

/**
 * Used by the screen and by the printed page, so that both name the same period.
 */
export const getExpiryText = (): string => t("Expires in %{count} hours", { count: 24 });

/** Escapes the texts: a location's name may contain HTML. */
const writeQrCodePage = ({ locationName, picture, token }: QrCodePage): string =>
  `<div style=""><h5>${escapeHtml(locationName)}</h5>` +
  `<img src="${picture}" style="width: 210px; height: 210px">` +
  `<h5>${escapeHtml(token)}</h5><h5>${escapeHtml(getExpiryText())}</h5></div>`;

/**
 * The promise is passed on, so the caller has to handle a failed print.
 */
export const printQrCode = (page: QrCodePage): Promise<void> =>
  documentPrinting.printHtml({ name: t("QR code"), html: writeQrCodePage(page) });
