/*
 * Puts the list of printers, with its filters, beside the content of the current one. Pressing a
 * row pushes a path with that printer's id and the same tab, and the new printer then comes back
 * in through the props. The filter is local state and affects the list alone: the current printer
 * may be filtered out of it while its tabs stay open. When the layout first appears, the list
 * scrolls to the current printer.
 */
import { useEffect, useRef, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { type AppTheme, Divider, EmptyState, useDynamicStyleSheet } from "../../../components";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import { useHistory } from "../../../router";
import { getTabPath } from "./paths";
import { PrinterMenuItem } from "./PrinterMenuItem";
import type { LayoutProps } from "./props";
import { SettingsHeader } from "./SettingsHeader";
import { TabBar } from "./TabBar";

/**
 * The two narrower filters use this and its opposite, so their counts add up to that of the first.
 */
const isReady = ({ status }: CommonPrinterData): boolean => status === PrinterStatus.READY;

/** Filters for the list, by which people find printers that need something. */
const getFilters = () => [
  { key: "all", label: t("All"), matches: () => true },
  { key: "ready", label: t("Ready"), matches: isReady },
  { key: "waiting", label: t("Not ready"), matches: (printer: CommonPrinterData) => !isReady(printer) },
];

/** The height of a row. Printers of other devices need that much. */
const ROW_HEIGHT = 108;

/** The printer settings on a tablet: the list of printers, and beside it the tabs of one. */
export const TabletPrinterSettings = ({ printers, printer, tab, close, children }: LayoutProps) => {
  const history = useHistory();
  const styles = useDynamicStyleSheet(sheet);
  // Holds the filter's key and not the filter, because the filters are built anew at each render.
  const [chosen, setChosen] = useState("all");
  const filters = getFilters();
  // Boolean is the fallback for an unknown key. It lets every printer through, as objects are
  // truthy. The counts on the chips are taken from the full list, so they don't depend on the
  // filter chosen.
  const shown = printers.filter(filters.find(({ key }) => key === chosen)?.matches ?? Boolean);
  const list = useRef<FlatList<CommonPrinterData>>(null);
  // Fixed at the first render, so that the list doesn't jump when people press another row or when
  // printers come and go. The filter is still "all" then, so a position among the printers is also
  // one in the list.
  const [firstIndex] = useState(() => printers.indexOf(printer));
  useEffect(() => {
    // The first row is in sight anyway, and -1 would mean the printer isn't in the list. Index 3
    // scrolls to 3 * 108 = 324, which getItemLayout works out without the rows having been drawn.
    if (firstIndex > 0) list.current?.scrollToIndex({ index: firstIndex });
  }, [firstIndex]);
  return (
    <View style={styles.row}>
      <View style={styles.menu}>
        <SettingsHeader close={close} />
        {printers.length > 1 && (
          <View role="group" aria-label={t("Show printers")} style={styles.filters}>
            {filters.map(({ key, label, matches }) => (
              <Chip key={key} selected={key === chosen} onPress={() => setChosen(key)}>
                {`${label} ${printers.filter(matches).length}`}
              </Chip>
            ))}
          </View>
        )}
        <Divider />
        <FlatList
          ref={list}
          data={shown}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <View style={styles.item}>
              <PrinterMenuItem
                printer={item}
                isSelected={item.id === printer.id}
                onPress={() => history.push(getTabPath(item.id, tab))}
              />
            </View>
          )}
          getItemLayout={(_items, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
          ListEmptyComponent={<EmptyState mobile caption={t("No printer is like that now.")} />}
        />
      </View>
      <View style={styles.content}>
        <TabBar printerId={printer.id} tab={tab} />
        {children}
      </View>
    </View>
  );
};

/**
 * The item must keep the exact height that getItemLayout reckons with, without margins or gaps, or
 * the list would scroll to the wrong place.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flex: 1, flexDirection: "row" },
    menu: { width: 336, borderRightWidth: 1, borderColor: colors.divider },
    filters: { flexDirection: "row", flexWrap: "wrap", paddingHorizontal: 8, paddingBottom: 8 },
    item: { height: ROW_HEIGHT, flexDirection: "row" },
    content: { flex: 1, minWidth: 0 },
  });
