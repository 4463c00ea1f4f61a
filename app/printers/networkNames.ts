import { t } from "../core/translator";
import { isNetworkForPrinters } from "../peripherals/zebra/wifiConfiguration";

/** Why a printer can't join the network with this name, or null if it can. */
export const getNetworkProblem = (name: string): string | null =>
  isNetworkForPrinters(name)
    ? null
    : t("Printers can't join a network with a comma, ^ or ~ in its name. Choose another one.");
