import { useMemo } from "react";
import { useStore } from "react-redux";
import type { State } from "../core/store/state";
import { createPrinterCommands } from "../printing/commands/printerCommands";

/** The commands for printers. The functions stay the same at each drawing. */
export const usePrinterCommand = (): ReturnType<typeof createPrinterCommands> => {
  const store = useStore<State>();
  return useMemo(() => createPrinterCommands(store), [store]);
};
