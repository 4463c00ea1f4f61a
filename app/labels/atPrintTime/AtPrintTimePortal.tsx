/*
 * Builds the at-print-time flow in a dialog and picks the phone or the tablet layout for it. The
 * nesting has an order to keep: the store module is outermost, then Begin fills it from the
 * opening, and only then do the providers mount, of which AtPrintTimeProvider reads that state in
 * its first render. TakeWeight and ExternalScreenScaleDisplay stand beside the layout, so they
 * stay mounted when another layout takes over.
 */
import { type ReactNode, useLayoutEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type AppTheme, type PopupProps, useDimensions, useDynamicStyleSheet } from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { StoreModules } from "../../components/StoreModules";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { useEndWhenAbandoned } from "../components/abandonedLabel";
import { LabelPrintingProvider } from "../printing/LabelPrintingProvider";
import type { PrintRequest } from "../printing/PrintRequest";
import { AtPrintTimePhone } from "./AtPrintTimePhone";
import { AtPrintTimeProvider } from "./AtPrintTimeProvider";
import { AtPrintTimeTablet } from "./AtPrintTimeTablet";
import type { FlowStart } from "./prepareFlow";
import { ExternalScreenScaleDisplay } from "./scale/ExternalScreenScaleDisplay";
import { TakeWeight } from "./scale/TakeWeight";
import { WeightScaleProvider } from "./scale/WeightScaleProvider";
import { AtPrintTimeModule, initializeAtPrintTime } from "./state/atPrintTime";
import type { Opening } from "./state/initialize";

interface Props extends PopupProps, Pick<PrintRequest, "countsAsOnHand"> {
  readonly start: FlowStart;
  readonly isCollated?: boolean;
}

/**
 * Outside the component, so that StoreModules gets the same array in each render.
 */
const MODULES = [AtPrintTimeModule];
const selectPrintDoesNotExit = selectFeatureToggleEnabled("MOBILE_LABELS_PRINT_DOES_NOT_EXIT");

/** The at-print-time flow: asks for what labels need, shows them and prints them. */
export const AtPrintTimePortal = ({ start, isCollated = false, countsAsOnHand, cancel, complete }: Props) => {
  // Stays open after a sign-out, since it may stand beside a scale for hours. Labels that need a login ask for it at
  // each print.
  useIsForAll();
  useEndWhenAbandoned(cancel);
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile } = useDimensions();
  const printDoesNotExit = useSelector(selectPrintDoesNotExit);
  // If isMobile changes while the flow is open, React mounts the other layout anew. Its local
  // state, such as an open preview, is lost then, while the inputs stay in the store.
  const Layout = isMobile ? AtPrintTimePhone : AtPrintTimeTablet;
  return (
    <DialogFrame onDismiss={cancel} style={styles.screen}>
      <ErrorBoundary componentName="AtPrintTime">
        <StoreModules modules={MODULES}>
          <Begin opening={start.opening}>
            <LabelPrintingProvider>
              <WeightScaleProvider>
                <AtPrintTimeProvider
                  labels={start.opening.labels}
                  place={start.place}
                  usualQuantity={start.usualQuantity}
                  isCollated={isCollated}
                  countsAsOnHand={countsAsOnHand}
                >
                  <TakeWeight />
                  <ExternalScreenScaleDisplay />
                  <Layout
                    onClose={cancel}
                    onComplete={() => {
                      // AtPrintTimeProvider calls this only after an accepted print with autoPrint
                      // off. With the toggle on, the flow then stays open for the next print.
                      if (!printDoesNotExit) complete();
                    }}
                  />
                </AtPrintTimeProvider>
              </WeightScaleProvider>
            </LabelPrintingProvider>
          </Begin>
        </StoreModules>
      </ErrorBoundary>
    </DialogFrame>
  );
};

/**
 * Holds its children back until the store has the opening. The first render gives false, which
 * draws nothing; the layout effect then dispatches and sets the flag, and React renders again
 * before anything is painted.
 */
const Begin = ({ opening, children }: { readonly opening: Opening; readonly children: ReactNode }) => {
  const dispatch = useDispatch();
  const [hasBegun, setHasBegun] = useState(false);
  useLayoutEffect(() => {
    // Another opening object runs this again while the children stay mounted, since the flag is
    // never taken back.
    dispatch(initializeAtPrintTime(opening));
    // oxlint-disable-next-line react/set-state-in-effect -- nothing can be shown before
    setHasBegun(true);
  }, [dispatch, opening]);
  return hasBegun && children;
};

const sheet = ({ colors }: AppTheme) => StyleSheet.create({ screen: { backgroundColor: colors.background } });
