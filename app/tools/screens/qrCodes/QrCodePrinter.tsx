/*
 * Lets the user choose a printer and a QR code, shows the code as a picture and prints one label
 * of it. State holds only the two ids. Printer, paper, item and code are looked up from them in
 * each render, so they follow changes in the store and in the query. When one of these can't be
 * found, the row asks for a choice or the frame stays without a code, and Print is disabled.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, ListItem, Text, usePromisePortal } from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Notice } from "../../../components/Notice";
import { QrCodePicture } from "../../../components/QrCodePicture";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { NoticeRow } from "../../../components/settingsRows";
import { lightTheme, ROWS_COLUMN } from "../../../components/theme";
import { t } from "../../../core/translator";
import { usePrintLabels } from "../../../labels/printing/LabelPrintingProvider";
import { parseLabelSize } from "../../../peripherals/printers/labelSize";
import { selectZebraPrinters } from "../../../peripherals/state/configuredPrinters";
import { nameOf } from "../../../printers/nameOf";
import { ROUTES } from "../../../printers/routes";
import { useHistory } from "../../../router";
import { createQrCodeLabel } from "./createQrCodeLabel";

/** An item of a checklist that is answered by scanning a QR code. */
interface QrItem {
  /**
   * What the selection is kept by, so it has to stay the same when the name or the code changes.
   */
  readonly id: string;
  readonly name?: string | null;
  /**
   * Null, empty and blank texts all count as no code, because codeOf trims first: " DOOR " becomes
   * "DOOR", and "  " becomes undefined.
   */
  readonly qrcode?: string | null;
}

/** Undefined for items that accept any code. */
const codeOf = ({ qrcode }: QrItem): string | undefined => qrcode?.trim() || undefined;

/** Selects the first code and the first printer, if there are both. */
export const QrCodePrinter = ({ items }: { readonly items: readonly QrItem[] }) => {
  const { showPortalAsync } = usePromisePortal();
  const history = useHistory();
  const printLabels = usePrintLabels();
  // A printer without a readable label size is left out, since there would be no paper to fit the
  // label to. If no other is left, the notice about missing printers appears.
  const printers = useSelector(selectZebraPrinters).filter(({ labelSize }) => parseLabelSize(labelSize));
  // Both lists are needed. If either is empty, nothing is selected at first and the rows are
  // faded.
  const isUsable = items.length > 0 && printers.length > 0;
  // The initial value counts in the first render only. Later changes of the list don't move the
  // selection to another printer.
  const [printerId, setPrinterId] = useState(isUsable ? printers[0]?.id : undefined);
  // Takes the first item that has a code, not simply the first: with "Anything" without a code
  // before "Cooler", it is "Cooler". If none has one, the row asks for a choice.
  const [itemId, setItemId] = useState(isUsable ? items.find(codeOf)?.id : undefined);
  // Undefined once the chosen printer has left the list, which disables Print instead of printing
  // on another one.
  const printer = printers.find(({ id }) => id === printerId);
  const paper = parseLabelSize(printer?.labelSize);
  const item = items.find(({ id }) => id === itemId);
  const code = item && codeOf(item);

  const choosePrinter = async () => {
    const options = printers.map((other) => ({ label: nameOf(other), value: other.id }));
    const title = t("Choose a printer");
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, {
      title,
      options,
      selected: printerId,
    });
    // Without data, nothing was chosen in the drawer and the selection stays as it was.
    if (data) setPrinterId(data.value);
  };
  // Items without a code can be chosen as well. The frame then tells why there is nothing to
  // print.
  const chooseItem = async () => {
    const options = items.map(({ id, name }) => ({ label: name ?? "", value: id }));
    const title = t("QR Codes");
    const { data } = await showPortalAsync(SingleSelectDrawer<string>, { title, options, selected: itemId });
    if (data) setItemId(data.value);
  };
  const print = () => {
    // The button is disabled without a printer or a code. Paper is there whenever printer is,
    // because of the filter above, but the type doesn't know that.
    if (!printer || !paper || !code) return;
    // If another printer is chosen while printing, setPrinterId takes it over, so that the row
    // above shows it and the next label goes there.
    void printLabels({
      labels: [createQrCodeLabel(code, paper)],
      count: 1,
      selectedPrinter: [printer],
      onPrinterChosen: setPrinterId,
      source: "QR_CODES",
    });
  };
  return (
    <>
      {items.length === 0 && (
        <NoticeRow icon="qrcode" text={t("There are no QR code item types associated with this location.")} />
      )}
      {printers.length === 0 && (
        <Notice
          isStrip
          light
          text={t("There are no configured printers. Go to setting to configure one.")}
          actions={[{ title: t("Go to Settings"), onPress: () => history.push(ROUTES.ROOT) }]}
        />
      )}
      <ScrollView contentContainerStyle={[styles.content, !isUsable && styles.faded]}>
        <View style={styles.rows}>
          <ListItem
            title={t("Printer")}
            description={printer ? nameOf(printer) : t("Choose a printer")}
            onPress={() => void choosePrinter()}
          />
          <Divider />
          <ListItem
            title={t("QR Codes")}
            description={item ? item.name : t("Choose a QR code")}
            onPress={() => void chooseItem()}
          />
          <Divider />
        </View>
        <View style={styles.frame}>
          {code ? (
            <QrCodePicture text={code} />
          ) : (
            <View style={styles.inPlaceOfCode}>
              {item && (
                <Text style={styles.note}>{t("This item takes any code. There is none to print.")}</Text>
              )}
            </View>
          )}
        </View>
      </ScrollView>
      <BottomActionButton buttonText={t("Print")} disabled={!printer || !code} onPress={print} />
    </>
  );
};

/**
 * The note takes its color from the light theme, like the frame, because in the dark theme's color
 * it might not be readable on white.
 */
const styles = StyleSheet.create({
  content: { paddingBottom: 24, gap: 24 },
  faded: { opacity: 0.5 },
  rows: ROWS_COLUMN,
  // Paper is white, also in the dark.
  frame: {
    alignSelf: "center",
    borderWidth: 1,
    borderColor: lightTheme.colors.gray900,
    backgroundColor: lightTheme.colors.white1,
  },
  inPlaceOfCode: { width: 232, height: 232, justifyContent: "center", padding: 16 },
  note: { textAlign: "center", color: lightTheme.colors.text },
});
