/*
 * Lays out the flow in two resizable panes: the header and the preview in the main one, and in the
 * side one either the product list or the inputs with their actions. Choosing a product thus
 * replaces only the side pane, and the preview stays in sight. Admins also get a button for a
 * debug panel, which opens below the preview and has its own error boundary, so that a crash in it
 * leaves the flow standing.
 */
import { Suspense, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, IconButton, Loader, Orientation, useAppTheme, useDimensions } from "../../components";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { lazyScreen } from "../../router";
import { selectAuthedPersonId, selectIsKevraAdmin } from "../../state/auth/personAuth";
import { AtPrintTimeActions } from "./AtPrintTimeActions";
import { AtPrintTimeHeader } from "./AtPrintTimeHeader";
import type { LayoutProps } from "./AtPrintTimePhone";
import { AtPrintTimePreview } from "./AtPrintTimePreview";
import { useAtPrintTime } from "./AtPrintTimeProvider";
import { AtPrintTimeInputs } from "./inputs/AtPrintTimeInputs";
import { ProductEntry } from "./products/ProductEntry";
import { ResizablePanes } from "./ResizablePanes";

const DebugPanel = lazyScreen(() => import("./debug/DebugPanel"));

/** Tools for the maker's own people. They close when somebody else signs in, though the flow stays open. */
const useDebugMode = () => {
  const isOffered = useSelector(selectIsKevraAdmin);
  const personId = useSelector(selectAuthedPersonId);
  // Keeps who opened the panel and not just that it is open. If "a" opened it and "b" signs in,
  // the ids differ and isOn is false in that same render.
  const [openedBy, setOpenedBy] = useState<string>();
  // Before the first opening openedBy is undefined and would equal a missing person id, so
  // isOffered has to hold as well.
  const isOn = isOffered && openedBy === personId;
  // React allows a component to set its own state while rendering and renders it again at once;
  // the check for undefined ends that loop. Without the reset the panel would be open again when
  // the first person came back.
  if (openedBy !== undefined && !isOn) setOpenedBy(undefined);
  return { isOffered, isOn, toggle: () => setOpenedBy(isOn ? undefined : personId) };
};

/** On a tablet the preview stands beside the inputs. */
export const AtPrintTimeTablet = ({ onClose, onComplete }: LayoutProps) => {
  const { isSelectingProduct } = useAtPrintTime();
  const { colors } = useAppTheme();
  const debugMode = useDebugMode();
  const isPortrait = useDimensions().orientation === Orientation.Portrait;
  return (
    <ResizablePanes
      main={
        <>
          <AtPrintTimeHeader
            onClose={onClose}
            rightItem={
              debugMode.isOffered && (
                <IconButton
                  iconName="xml"
                  accessibilityLabel={t("Debug")}
                  aria-pressed={debugMode.isOn}
                  activated={debugMode.isOn}
                  activatedBgColor={colors.blue100}
                  onPress={debugMode.toggle}
                />
              )
            }
          />
          <Divider />
          <AtPrintTimePreview />
          {debugMode.isOn && (
            <ErrorBoundary componentName="DebugPanel">
              <Suspense fallback={<Loader delay={300} />}>
                <DebugPanel />
              </Suspense>
            </ErrorBoundary>
          )}
        </>
      }
      side={
        isSelectingProduct ? (
          <ProductEntry />
        ) : (
          <View style={[styles.inputs, isPortrait && styles.sideBySide]}>
            <View style={styles.list}>
              <AtPrintTimeInputs />
            </View>
            <View style={isPortrait && styles.actions}>
              <AtPrintTimeActions onComplete={onComplete} />
            </View>
          </View>
        )
      }
    />
  );
};

/**
 * In portrait the list and the actions share the width 2 to 3, such as 320 and 480 of 800. In
 * landscape only the list has a flex, so it gets the height that the actions leave.
 */
const styles = StyleSheet.create({
  inputs: { flex: 1 },
  list: { flex: 2 },
  // In this orientation the pane is too low for the list above the keys.
  sideBySide: { flexDirection: "row" },
  actions: { flex: 3, justifyContent: "flex-end" },
});
