import { version } from "../../../package.json";
import { hex } from "../hex";
import { random } from "../random";
import type { Device } from "./types";

export type * from "./types";

/** What newer browsers tell beside their user agent text. */
interface BrowserData {
  readonly brands: readonly { readonly brand: string }[];
  readonly platform: string;
}
interface Memory {
  readonly jsHeapSizeLimit: number;
  readonly usedJSHeapSize: number;
}

const KEY = "kevra-device-id";

/** Reads localStorage, since that alone answers at once. */
function readUniqueId(): string {
  const made = hex(random.bytes(16));
  try {
    const known = localStorage.getItem(KEY);
    if (known) return known;
    localStorage.setItem(KEY, made);
  } catch {
    // The browser refuses to store anything. Start-up says so as soon as it can show something.
  }
  return made;
}

const data = (navigator as Navigator & { readonly userAgentData?: BrowserData }).userAgentData;
const memory = (performance as Performance & { readonly memory?: Memory }).memory;
// Browsers mix in an invented name such as "Not)A;Brand" so that nobody relies on a fixed list.
const browser =
  data?.brands.map(({ brand }) => brand).findLast((brand) => !/not.*brand/i.test(brand)) ?? "Browser";
const system = data?.platform || navigator.platform || "unknown";

export const device: Device = {
  info: {
    uniqueId: readUniqueId(),
    name: "Unknown",
    platform: "web",
    manufacturer: browser,
    brand: browser,
    model: system,
    deviceId: system,
    systemName: system,
    systemVersion: "unknown",
    bundleId: "app.kevra.operations",
    buildNumber: version,
    version,
  },
  userAgent: async () => navigator.userAgent,
  async resources() {
    const { quota, usage } = await navigator.storage.estimate();
    return {
      maxMemory: memory?.jsHeapSizeLimit ?? null,
      usedMemory: memory?.usedJSHeapSize ?? null,
      // What the page may use stands for the whole, so that used and total are of one kind.
      totalMemory: memory?.jsHeapSizeLimit ?? null,
      freeStorage: quota === undefined || usage === undefined ? null : quota - usage,
      totalStorage: quota ?? null,
    };
  },
};
