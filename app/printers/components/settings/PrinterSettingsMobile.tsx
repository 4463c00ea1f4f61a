/*
 * Stacks the header, the current printer's row, the tabs and the tab's content in one column. The
 * row doubles as the way to switch printers: it opens a drawer, and the choice becomes a new path
 * in the history. The printer shown follows from that path and is not kept in state here.
 */
import { StyleSheet, View } from "react-native";
import { Divider, usePromisePortal } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { getStatusSummary } from "../../statusTexts";
import { getTabPath } from "./paths";
import { PrinterMenuItem } from "./PrinterMenuItem";
import { getPrinterTitle } from "./PrinterTitle";
import type { LayoutProps } from "./props";
import { SettingsHeader } from "./SettingsHeader";
import { TabBar } from "./TabBar";

/**
 * The printer settings on a phone: the printer's name above its tabs. A press on the name offers the other printers.
 */
export const PrinterSettingsMobile = ({ printers, printer, tab, close, children }: LayoutProps) => {
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  // The options are a snapshot from the moment of the press. If the chosen printer has been
  // removed meanwhile, its path matches none, and PrinterSettings replaces it with that of the
  // first printer.
  const choose = async () => {
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title: t("Printers"),
      selected: printer.id,
      options: printers.map((other) => ({
        value: other.id,
        label: getPrinterTitle(other),
        details: getStatusSummary(other.status),
      })),
    });
    // Without a choice the page stays as it is. Otherwise the tab is kept, so from the labels of
    // one printer people get to the labels of the next.
    if (data) history.push(getTabPath(data.value, tab));
  };
  // With a single printer there is nothing to choose, so the row gets neither the arrow nor a
  // press handler.
  const hasOthers = printers.length > 1;
  return (
    <View style={styles.fill}>
      <SettingsHeader close={close} />
      <Divider />
      <PrinterMenuItem
        printer={printer}
        hasMenu={hasOthers}
        onPress={hasOthers ? () => void choose() : undefined}
      />
      <TabBar printerId={printer.id} tab={tab} />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
