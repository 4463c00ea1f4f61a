/*
 * Two finished pop-ups that hand all their pop-up props on to AlertModal and add the words.
 */
import { SUPPORT_NUMBER } from "../core/application/support";
import { t } from "../core/translator";
import { AlertModal } from "./AlertModal";
import type { PopupProps } from "./portal/host";

/** Tells that something needs a connection, since only the server can do it. */
export const OfflineModal = (popup: PopupProps) => (
  <AlertModal
    {...popup}
    title={t("You’re offline.")}
    text={t("An internet connection is required. Check your WiFi or cellular data.")}
    dismissText={t("Ok, Got it")}
    isFirm
  />
);

/**
 * The number is filled into %{supportNumber} by the translator, so the sentence to translate stays
 * the same when the number changes.
 */
export const ErrorModal = (popup: PopupProps) => (
  <AlertModal
    {...popup}
    title={t("Something went wrong.")}
    text={t(
      "We apologize for any inconvenience. If the problem persists, contact customer support at %{supportNumber}",
      { supportNumber: SUPPORT_NUMBER },
    )}
    dismissText={t("OK, got it")}
  />
);
