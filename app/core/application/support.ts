import { device } from "../../platform/device";
import { links } from "../../platform/links";

// Whom people can ask for help. The numbers and addresses are settings of the build.

export const SUPPORT_NUMBER = "1-800-555-0142";
/** Dialled after the number. */
export const SUPPORT_EXTENSION = "1";
export const SUPPORT_EMAIL = "support@kevra.example";
export const SUPPORT_URL = "https://support.kevra.example";
export const CREATE_ACCOUNT_URL = "https://kevra.example/sign-up";

/** A restaurant chain with a support line of its own; the feature toggle below puts it in place of ours. */
export const QWL_SUPPORT_NUMBER = "1-800-555-0178";
export const QWL_SUPPORT_EMAIL = "kevra@quillons.example";
export const QUILLONS_SUPPORT_NUMBER = "QUILLONS_SUPPORT_NUMBER";

export const SupportArticle = {
  /** How to come by a code that connects a device. */
  QR_LEARN_MORE_URL: `${SUPPORT_URL}/location-codes`,
  RECOMMENDED_DEVICES_URL: `${SUPPORT_URL}/recommended-devices`,
} as const;

/** iOS asks before it dials. */
export const makeCallToSupport = (number: string): Promise<void> =>
  links.open(`${device.info.platform === "ios" ? "telprompt" : "tel"}:${number}`);

export const openEmailSupportLink = (address: string): Promise<void> => links.open(`mailto:${address}`);
