import { bleModule } from "../bluetooth/modules";
import type { StoreModule } from "../core/store/dynamicStore";

/** What the screens of sensors work with beside the server: Bluetooth, for gateways that are set up. */
export const sensorsModules: readonly StoreModule[] = [bleModule];
