import type { StoreModule } from "../../core/store/dynamicStore";

/** For the screens on which people set up a printer. */
export const PrinterSetupModule: StoreModule = {
  id: "printerSetup-module",
  sagas: [],
  laterSagas: [async () => (await import("../tasks/printerSetup")).printerSetupSaga],
};
