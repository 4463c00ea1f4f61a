/*
 * Lays out the list of printers beside the tools of the chosen one, or above them on a phone. The
 * path holds the choice of both printer and tool, and the routes pick the screen from it. A path
 * that fits no tool leads to the commands of the first printer.
 */
import { Suspense } from "react";
import { StyleSheet, View } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
import { EmptyState, useDimensions } from "../../../components";
import type { State } from "../../../core/store/state";
import { INTERFACE_TYPES } from "../../../peripherals/interfaceTypes";
import { selectPrintersByConfiguredInterfaces } from "../../../peripherals/state/configuredPrinters";
import { lazyScreen, Redirect, type RouteEntry, Routes, useMatch } from "../../../router";
import { PRINTER, pathOf, type ToolName } from "./paths";
import { PrintersSelector } from "./PrintersSelector";
import { PrinterToolsTabs } from "./PrinterToolsTabs";

const { WIFI, USB, BT } = INTERFACE_TYPES;
/**
 * Makes a new list of interfaces on each call. `shallowEqual` compares the printers one by one, so
 * a new array with the same printers causes no render.
 */
const selectLocalPrinters = (state: State) => selectPrintersByConfiguredInterfaces(state, [WIFI, USB, BT]);

/**
 * The record needs a screen for every `ToolName`, so a new tool without one doesn't compile.
 */
const SCREENS: Readonly<Record<ToolName, RouteEntry["component"]>> = {
  commands: lazyScreen(() => import("./PrinterCommandTool")),
  "status-checks": lazyScreen(() => import("./StatusChecks")),
  logs: lazyScreen(() => import("./PrinterLogs")),
  history: lazyScreen(() => import("./PrinterHistory")),
};
const ROUTES: readonly RouteEntry[] = Object.entries(SCREENS).map(([name, component]) => ({
  path: `${PRINTER}/${name}`,
  exact: true,
  component,
}));

/** The printers that this device reaches by itself, with tools for each. */
const PrintersContainer = () => {
  const printers = useSelector(selectLocalPrinters, shallowEqual);
  const { isMobile } = useDimensions();
  // Read from the path here, as this component stands above the routes that have `:id`. Undefined
  // if the path names no printer.
  const id = useMatch({ path: PRINTER })?.params.id;
  const [first] = printers;
  // Also holds back the redirect, so the path stays as it is until there is a printer to lead to.
  if (!first)
    return (
      <EmptyState
        icon="printer-pos"
        header="No printers found"
        caption="Please connect a printer to continue"
      />
    );
  return (
    <View style={[styles.screen, !isMobile && styles.sideBySide]}>
      <PrintersSelector printers={printers} chosenId={id} />
      <View style={styles.tool}>
        <PrinterToolsTabs printerId={id ?? first.id} />
        {/* With a new key, the tools begin anew for each printer: the answer of one must not show at another. */}
        <Suspense key={id}>
          <Routes routes={ROUTES} fallback={<Redirect to={pathOf(first.id, "commands")} />} />
        </Suspense>
      </View>
    </View>
  );
};

export default PrintersContainer;

const styles = StyleSheet.create({
  screen: { flex: 1, minHeight: 0 },
  sideBySide: { flexDirection: "row" },
  tool: { flex: 1, minWidth: 0, minHeight: 0 },
});
