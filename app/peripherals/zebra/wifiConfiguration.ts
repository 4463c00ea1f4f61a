import { sha1 } from "@noble/hashes/legacy.js";
import { pbkdf2 } from "@noble/hashes/pbkdf2.js";
import { hex } from "../../platform/hex";
import { setVar } from "./SGD";

/** The key that takes the place of the passphrase, which never leaves the device. */
const deriveKey = (ssid: string, password: string): string =>
  hex(pbkdf2(sha1, password, ssid, { c: 4096, dkLen: 32 }));

/** Whether a printer can be told the name of the network: these characters would begin a command, or end the name. */
export const isNetworkForPrinters = (ssid: string): boolean => !/[\^~,]/.test(ssid);

/**
 * Puts a printer on a Wi-Fi network; one without a password is open. Whoever sends it marks the message as secret: the key
 * is enough to join the network.
 */
export const composeConfigCommand = (ssid: string, password?: string | null): string => {
  if (!isNetworkForPrinters(ssid))
    throw new Error("A printer would read a part of this network's name as a command.");
  const security = password ? `^WX09,${deriveKey(ssid, password)}` : "^WX01";
  return [
    "^XA^JUN^WIA,,,,,,,,^NC2^NPP^KC0,0,,^WAD,D^WEOFF,1,0,H,,,,^WP0,0^WR,,,,100^WS",
    ssid,
    ",I,L,,,,^NBS^WLOFF,,^WKOFF,,,,",
    `${security}^JUS^XZ\n`,
    setVar("wlan.country_code", "not selected"),
    setVar("wlan.international_mode", "off"),
    setVar("wlan.allowed_band", "all"),
    setVar("bluetooth.discoverable", "on"),
  ].join("");
};
