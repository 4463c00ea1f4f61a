/*
 * Builds the functions that print labels from the store, the login and the portal for windows, and
 * hands them to the screens below through a context. Screens reach them through the two hooks.
 */
import { createContext, type ReactNode, useContext, useMemo } from "react";
import { useStore } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { usePromisePortal } from "../../components";
import type { State } from "../../core/store/state";
import { cloudPrintLabels } from "./cloudPrint";
import { explainRefusals } from "./explainRefusals";
import { createLabelPrinting, type LabelPrinting } from "./labelPrinting";

/**
 * Throws when a function is called, not when the context is read, so a screen without a provider
 * can still be drawn. As it returns `never`, it fits the type of all three functions.
 */
const notInitialized = (): never => {
  throw new Error("LabelPrintingContextType has not been initialized yet!");
};

const LabelPrintingContext = createContext<LabelPrinting>({
  authenticateLabelAction: notInitialized,
  printLabels: notInitialized,
  fetchLabelDetails: notInitialized,
});

/** What screens need to print labels. There has to be a `LabelPrintingProvider` around them. */
export const useLabelPrinting = (): LabelPrinting => useContext(LabelPrintingContext);
export const usePrintLabels = (): LabelPrinting["printLabels"] => useLabelPrinting().printLabels;

interface Props {
  /** Opens no window for a printer that isn't ready, since the screen shows its status. */
  readonly preventStatusModal?: boolean;
  readonly children: ReactNode;
}

export const LabelPrintingProvider = ({ preventStatusModal = false, children }: Props) => {
  const store = useStore<State>();
  const { login } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  // Keeps the same object until one of these inputs changes, so that screens that read the context
  // aren't rendered again each time the provider is.
  const printing = useMemo(
    () =>
      createLabelPrinting({
        store,
        login,
        refusals: explainRefusals(showPortalAsync, preventStatusModal),
        cloudPrintLabels,
      }),
    [store, login, showPortalAsync, preventStatusModal],
  );
  return <LabelPrintingContext value={printing}>{children}</LabelPrintingContext>;
};
