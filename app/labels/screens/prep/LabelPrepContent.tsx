/*
 * Shows one prep list with its sales, its products and their counts, and starts the printing of
 * their labels. Items come from the live query and feed the rows, the note about old counts and
 * the print button alike. A press on a count or on the sales sets `keyPadMode`, which decides
 * which key pad is open. Saving goes through `usePrepListEntries`, and printing through
 * `usePrintItems`, which also tells what is still on its way.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Button,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { confirm } from "../../../components/confirm";
import { useStable } from "../../../components/useStable";
import { useToday } from "../../../components/useToday";
import { formatNumericDay, fromSeconds, onLocalDay } from "../../../core/time";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { OnHandKeyPad, SalesKeyPad } from "./LabelPrepKeyPadModal";
import { formatUnits, Header, PrepListItemRow } from "./PrepListItemRow";
import { type PrepList, type PrepListItem, usePrepListEntries, usePrepListItems } from "./usePrepList";
import { usePrintItems } from "./usePrintItems";

/**
 * Either the sales or one product can be entered at a time, so a single state holds both cases.
 * Null, added where it is used, means that no pad is open.
 */
type KeyPadMode = "SALES" | { readonly onHandOf: PrepListItem };

/** The next item after this one that nobody has counted yet. */
const findNextToCount = (items: readonly PrepListItem[], { formulaId }: PrepListItem) => {
  // Compares ids because an item is a new object once its count changes. If the item has left the
  // list, the index is -1 and the search starts from the top.
  const index = items.findIndex((item) => item.formulaId === formulaId);
  // Doesn't wrap round. With counts 5, null, 2, null, the second product leads to the fourth, and
  // after the fourth there is nothing, even if an earlier one was skipped.
  return items.find(({ onHand }, at) => at > index && onHand === null);
};

/** The products of a prep list: how much is there, how much is to be prepped, and the labels. */
export const LabelPrepContent = ({ prepList }: { readonly prepList: PrepList }) => {
  const [keyPadMode, setKeyPadMode] = useState<KeyPadMode | null>(null);
  // The empty default lets the bar and the button draw before there is an answer. The list below
  // gets `query.data && items` instead, so that loading isn't mistaken for a list without items.
  const { query, items = [] } = usePrepListItems(prepList);
  const { saveOnHand, saveSales, startOver } = usePrepListEntries(prepList);
  const { print, isPrinting } = usePrintItems(items);
  // `shouldPrint` matters only for "Print all": a row with something to prep has its own print
  // button regardless.
  const wanted = items.filter(({ status, shouldPrint }) => status === "PRINT" && shouldPrint);
  // Leaves out what is on its way, so a second press doesn't print it twice. `wanted` keeps those
  // items, as the button shows loading while one of them prints.
  const toPrint = wanted.filter((item) => !isPrinting(item));
  // The rows are memoised, so a new function on each draw would redraw all of them.
  const count = useStable((item: PrepListItem) => setKeyPadMode({ onHandOf: item }));
  const printOne = useStable((item: PrepListItem) => void print([item.formulaId]));
  const close = () => setKeyPadMode(null);
  const askToStartOver = async () => {
    const isWanted = await confirm({
      title: t("Start Over"),
      text: t(
        "Starting over will remove all On Hand values from this list. Are you sure you want to start over?",
      ),
      cancelText: t("Cancel").toUpperCase(),
      confirmText: t("Start Over").toUpperCase(),
    });
    // Reached only after the question is answered; declining leaves the counts as they are.
    if (isWanted) await startOver();
  };
  return (
    <>
      <SubInfoBar
        sales={prepList.salesRevenue ?? null}
        onSalesPress={() => setKeyPadMode("SALES")}
        onStartOverPress={() => void askToStartOver()}
        startOverDisabled={items.every(({ onHand }) => onHand === null)}
      />
      <OldCounts items={items} />
      <Header />
      <QueryState query={query} data={query.data && items} empty={t("This prep list has no items")}>
        {(shown) => (
          <FlatList
            data={shown}
            keyExtractor={({ formulaId }) => formulaId}
            extraData={isPrinting}
            renderItem={({ item }) => (
              <PrepListItemRow
                item={item}
                isPrinting={isPrinting(item)}
                onOnHandPress={count}
                onPrintPress={printOne}
              />
            )}
          />
        )}
      </QueryState>
      <BottomActionButton
        buttonText={t("Print all")}
        disabled={toPrint.length === 0}
        loading={wanted.some(isPrinting)}
        onPress={() => void print(toPrint.map(({ formulaId }) => formulaId))}
      />
      {keyPadMode === "SALES" && (
        <SalesKeyPad
          onClose={close}
          onSave={(salesRevenue, updateAll) => {
            // The pad closes without waiting for the save.
            void saveSales(salesRevenue, updateAll);
            close();
          }}
        />
      )}
      {typeof keyPadMode === "object" && keyPadMode && (
        <CountItem item={keyPadMode.onHandOf} {...{ items, saveOnHand, setKeyPadMode }} />
      )}
    </>
  );
};

interface CountProps {
  readonly item: PrepListItem;
  readonly items: readonly PrepListItem[];
  /**
   * Takes the label's id, not the formula's: the count belongs to the label.
   */
  readonly saveOnHand: (labelId: string, unitsOnHand: number) => Promise<boolean>;
  readonly setKeyPadMode: (mode: KeyPadMode | null) => void;
}

const CountItem = ({ item, items, saveOnHand, setKeyPadMode }: CountProps) => {
  // Worked out before the save. The current item can't come up again even though it is still
  // uncounted, because the search begins after it.
  const next = findNextToCount(items, item);
  return (
    <OnHandKeyPad
      name={item.name}
      hasNext={next !== undefined}
      onClose={() => setKeyPadMode(null)}
      onSave={(unitsOnHand) => {
        void saveOnHand(item.label.id, unitsOnHand);
        // Changes the item while the same pad stays mounted, which lets people type on without a
        // pause. After the last uncounted product the pad closes.
        setKeyPadMode(next ? { onHandOf: next } : null);
      }}
    />
  );
};

interface SubInfoBarProps {
  readonly sales: number | null;
  readonly onSalesPress: () => void;
  readonly onStartOverPress: () => void;
  readonly startOverDisabled: boolean;
}

/**
 * Null means that nobody entered the sales, and gives an empty, highlighted box with its own
 * label. Sales of 0 are a real entry and show as 0.
 */
const SubInfoBar = ({ sales, onSalesPress, onStartOverPress, startOverDisabled }: SubInfoBarProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.bar}>
      <Text>{t("Sales:")}</Text>
      <Touchable
        aria-label={sales === null ? t("Enter the sales") : t("Sales: {{sales}}", { sales })}
        onPress={onSalesPress}
        style={[styles.sales, sales === null && styles.missing]}
      >
        <Text numberOfLines={1}>{sales === null ? "" : formatUnits(sales)}</Text>
      </Touchable>
      <View style={styles.space} />
      <Button outlined disabled={startOverDisabled} onPress={onStartOverPress} style={styles.startOver}>
        {t("Start Over")}
      </Button>
    </View>
  );
};

/** Counts stay until somebody counts again, so those of yesterday look like the work of today, all done. */
const OldCounts = ({ items }: { readonly items: readonly PrepListItem[] }) => {
  const styles = useDynamicStyleSheet(sheet);
  // In seconds, like `countedTimestamp`. `useToday` lets the note appear when the day changes
  // while the screen stays open.
  const today = onLocalDay(useToday()).unix();
  // Products without a timestamp count as Infinity and so never make the list look old. An empty
  // list gives Infinity too, as that is what `Math.min` returns without arguments.
  const oldest = Math.min(...items.map(({ label }) => label.countedTimestamp ?? Infinity));
  // One count from before today is enough to show the note, and it names the day of the oldest.
  if (oldest >= today) return null;
  return (
    <Text style={styles.oldCounts}>
      {t("Counts from %{day}", { day: formatNumericDay(fromSeconds(oldest), "M/D/YYYY") })}
    </Text>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: { flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 16, paddingVertical: 8 },
    sales: {
      width: 100,
      height: 50,
      justifyContent: "center",
      paddingHorizontal: 8,
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.sm,
      borderColor: colors.gray500,
    },
    missing: { backgroundColor: colors.yellow50 },
    space: { flex: 1 },
    oldCounts: { paddingHorizontal: 16, paddingBottom: 8 },
    // In some languages it needs two lines on a phone.
    startOver: { flexShrink: 1 },
  });
