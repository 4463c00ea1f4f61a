/*
 * Tells people why a notification light could not be added. The server's message is matched
 * against two known phrases to choose a title and an explanation, and everything else gets a
 * general text with the support number.
 */
import type { PopupProps } from "../../../../components";
import { AlertModal } from "../../../../components/AlertModal";
import { SUPPORT_NUMBER } from "../../../../core/application/support";
import { t } from "../../../../core/translator";

interface Props extends PopupProps {
  /** The server's own words. */
  readonly errorMessage: string;
}

const getTexts = (errorMessage: string): { readonly title: string; readonly text: string } => {
  const supportNumber = SUPPORT_NUMBER;
  // Looks for a part of the message, so a prefix such as "Error: " does no harm. Upper and lower
  // case count, and if the server words it differently, the general text is shown.
  if (errorMessage.includes("Visual alert device already exists"))
    return {
      title: t("Device already connected."),
      text: t("It looks like the Visual Alert Device you scanned is already connected to your account."),
    };
  if (errorMessage.includes("Sensor has not been configured"))
    return {
      title: t("Unrecognize device."),
      text: t(
        "The QR code you scanned isn't associated with a known Virtual Device. Please ensure you're scanning the correct code or contact Kevra Customer Support for assistance at %{supportNumber}",
        { supportNumber },
      ),
    };
  return {
    title: t("Something went wrong."),
    text: t(
      "An unexpected error occurred while attempting to add a Visual Alert Device. Try again or contact Kevra Customer Support at %{supportNumber} if the issue persists.",
      { supportNumber },
    ),
  };
};

/**
 * The texts are spread after the popup's props, so they win over props of the same name.
 */
export const VisualAlertDeviceErrorModal = ({ errorMessage, ...popup }: Props) => (
  <AlertModal {...popup} {...getTexts(errorMessage)} dismissText={t("OK, got it")} />
);
