/*
 * Lists what is known of a printer as rows of label and value, with a way on to its diagnostics.
 * The application's own fields come from the device and are there at once, while the printer's
 * settings are added below as the hook delivers them. A loader or an error with a retry is shown
 * under the rows, so the known fields stay readable meanwhile.
 */
import { Fragment } from "react";
import { StyleSheet } from "react-native";
import { Divider, ErrorState, ListItem, Loader } from "../../components";
import { Page } from "../../components/Page";
import { NavigationRow } from "../../components/settingsRows";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { toText } from "../diagnostics/texts";
import { DIAGNOSTICS_ROUTE, ROUTES } from "../routes";
import { usePrinterDetails } from "../usePrinterDetails";

/** The fields that the application has for a printer, followed by the printer's own settings. */
export const PrinterDetails = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id, printerName, manufacturer, serial, dpi, ipAddress } = printer;
  const { isLoading, isMissing, names, details, read } = usePrinterDetails(printer);
  // The order here is the order on the page. Each label is also the React key of its row, so two
  // rows must not have the same label. An empty name falls back to the placeholder just as a
  // missing one does, while the DPI falls back only when it is missing.
  const rows: readonly (readonly [label: string, value: unknown])[] = [
    [t("Name"), printerName || "(No Name)"],
    [t("Manufacturer"), manufacturer],
    [t("Serial Number"), serial],
    [t("Configured DPI"), dpi ?? DEFAULT_PRINT_DPI],
    [t("IP Address"), ipAddress],
    ...names.map((name) => [name === "appl.name" ? t("Firmware") : name, details[name]] as const),
  ];
  return (
    <Page title={t("Details")} parent={`${ROUTES.PRINTERPAGE}/${id}`}>
      {rows.map(([label, value]) => (
        <Fragment key={label}>
          <ListItem title={label} description={toText(value, "")} />
          <Divider />
        </Fragment>
      ))}
      {isLoading && <Loader containerStyle={styles.loader} />}
      {isMissing && (
        <ErrorState
          header={t("The printer did not tell its settings.")}
          caption={t("Check that it is turned on, then try again.")}
          onRetry={read}
        />
      )}
      <Divider />
      <NavigationRow title={t("Diagnostics")} route={`${DIAGNOSTICS_ROUTE}/${id}`} />
    </Page>
  );
};

const styles = StyleSheet.create({ loader: { padding: 24 } });
