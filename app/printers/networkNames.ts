import { t } from "../core/translator";
import { isNetworkForPrinters } from "../peripherals/zebra/wifiConfiguration";

/** Why no password helps a printer into the network of that name, or null. */
export const getNetworkProblem = (name: string): string | null =>
  isNetworkForPrinters(name)
    ? null
    : t("Printers can't join a network with a comma, ^ or ~ in its name. Choose another one.");
