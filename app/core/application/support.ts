import { device } from "../../platform/device";
import { links } from "../../platform/links";
import { domain, webPages } from "../constants";

// Whom people can ask for help. The numbers and addresses are settings of the build.

export const SUPPORT_NUMBER = "1-800-555-0142";
/** Dialled after the number. */
export const SUPPORT_EXTENSION = "1";
export const SUPPORT_EMAIL = "support@kevra.example";
export const SUPPORT_URL = "https://support.kevra.example";

/** A restaurant chain with a support line of its own; the feature toggle below puts it in place of ours. */
export const QWL_SUPPORT_NUMBER = "1-800-555-0178";
export const QWL_SUPPORT_EMAIL = "kevra@quillons.example";
export const QUILLONS_SUPPORT_NUMBER = "QUILLONS_SUPPORT_NUMBER";

declare const __HELP_URL__: string | undefined;
/** A build may name the site of its help. Otherwise the server has it. */
const HELP_URL = typeof __HELP_URL__ === "string" && __HELP_URL__ !== "" ? __HELP_URL__ : domain + webPages;

/** Help that is the same for everybody. What the server keeps up comes as rows: see `useSupportArticles`. */
export const SupportArticle = {
  RECOMMENDED_DEVICES_URL: `${HELP_URL}/recommended-devices`,
  CONFIGURE_BT_GATEWAY: `${HELP_URL}/bluetooth-gateway`,
  /** How to come by a code that connects a device. */
  QR_LEARN_MORE_URL: `${HELP_URL}/location-codes`,
  CONFIGURE_LORA_GATEWAY: `${HELP_URL}/lorawan-gateway`,
  FORCE_QUIT: `${HELP_URL}/close-the-app`,
  RESTART_DEVICE: `${HELP_URL}/restart-the-device`,
  PRINTER_FACTORY_RESET: `${HELP_URL}/printer-factory-reset`,
  PRINTER_SETUP: `${HELP_URL}/printer-setup`,
  PRINTER_TROUBLESHOOTING: `${HELP_URL}/printer-troubleshooting`,
} as const;

/** By the kind of gateway. */
export const TROUBLESHOOTING_LINKS = {
  GATEWAY: {
    LORA: SupportArticle.CONFIGURE_LORA_GATEWAY,
    BLUETOOTH: SupportArticle.CONFIGURE_BT_GATEWAY,
  },
} as const;

/** iOS asks before it dials. */
export const makeCallToSupport = (number: string): Promise<void> =>
  links.open(`${device.info.platform === "ios" ? "telprompt" : "tel"}:${number}`);

export const openEmailSupportLink = (address: string): Promise<void> => links.open(`mailto:${address}`);
