import type { Links } from "./types";

export type * from "./types";

const IN_A_NEW_TAB = ["http:", "https:"];
const BY_ANOTHER_PROGRAM = ["mailto:", "tel:", "sms:"];

export const links: Links = {
  async canOpen(url) {
    const protocol = URL.parse(url)?.protocol ?? "";
    return IN_A_NEW_TAB.includes(protocol) || BY_ANOTHER_PROGRAM.includes(protocol);
  },
  async open(url) {
    const { protocol, href } = new URL(url);
    if (IN_A_NEW_TAB.includes(protocol)) {
      // In full screen, as on a kiosk, nobody gets out of a tab. A window has a button to close it.
      const kind = matchMedia("(display-mode: fullscreen)").matches ? "popup," : "";
      // The new page gets no way back into this one.
      window.open(href, "_blank", `${kind}noopener,noreferrer`);
    } else if (BY_ANOTHER_PROGRAM.includes(protocol)) window.location.assign(href);
    else throw new Error(`Addresses with "${protocol}" cannot be opened`);
  },
  saveFile(address, name) {
    const link = document.createElement("a");
    // A file of another site is not downloaded, but opens in a tab of its own.
    Object.assign(link, { href: address, download: name, target: "_blank", rel: "noopener" });
    link.click();
  },
  async openDateTimeSettings() {
    throw new Error("A browser cannot open the system's settings");
  },
  openBluetoothSettings: null,
  openAppSettings: null,
  async launchUrl() {
    const { href, pathname, search } = window.location;
    if (pathname === "/" && search === "") return null;
    // Loading the page again must not open the address again.
    window.history.replaceState(window.history.state, "", "/");
    return href;
  },
  // Reports nothing, since an address that is opened in a browser starts the application anew.
  subscribe: () => () => {},
};
