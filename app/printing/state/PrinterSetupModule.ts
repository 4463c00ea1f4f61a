import type { StoreModule } from "../../core/store/dynamicStore";

/** For the screens on which people set up a printer. */
export const PrinterSetupModule: StoreModule = {
  id: "printerSetup-module",
  tasks: async () => ({ printerSetup: (await import("../tasks/printerSetup")).printerSetupSaga }),
};
