import { Fragment, useCallback, useEffect } from "react";
import { StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Divider, ErrorState, ListItem, Loader } from "../../components";
import { NavigationRow, SettingsPage } from "../../components/settingsRows";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { toGlobalId } from "../../core/globalId";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { getPrinterDetails } from "../../peripherals/state/printerSettings";
import { toText } from "../diagnostics/texts";
import { ROUTES } from "../routes";

type Row = readonly [label: string, value: unknown];

/** What is known of the printer, then what it tells of its own settings. */
export const getDetailRows = (
  { printerName, manufacturer, serial, dpi, ipAddress }: PrinterDevice,
  details: Readonly<Record<string, unknown>>,
): readonly Row[] => [
  [t("Name"), printerName || "(No Name)"],
  [t("Manufacturer"), manufacturer],
  [t("Serial Number"), serial],
  [t("Configured DPI"), dpi ?? DEFAULT_PRINT_DPI],
  [t("IP Address"), ipAddress],
  ...Object.keys(details)
    .toSorted()
    .map((name): Row => [name === "appl.name" ? t("Firmware") : name, details[name]]),
];

const selectDetails = ({ printerSettings }: State) => printerSettings.printerDetails;

export const PrinterDetails = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id, databaseId = "" } = printer;
  const { loading, details } = useSelector(selectDetails);
  const dispatch = useDispatch();
  const read = useCallback(
    () => void dispatch(getPrinterDetails(toGlobalId("Printer", databaseId))),
    [dispatch, databaseId],
  );
  useEffect(read, [read]);
  const hasNone = !loading && Object.keys(details).length === 0;
  return (
    <SettingsPage title={t("Details")} parent={`${ROUTES.PRINTERPAGE}/${id}`}>
      {getDetailRows(printer, details).map(([label, value]) => (
        <Fragment key={label}>
          <ListItem title={label} description={toText(value, "")} />
          <Divider />
        </Fragment>
      ))}
      {loading && <Loader containerStyle={styles.loader} />}
      {hasNone && (
        <ErrorState
          header={t("The printer did not tell its settings.")}
          caption={t("Check that it is turned on, then try again.")}
          onRetry={read}
        />
      )}
      <Divider />
      <NavigationRow title={t("Diagnostics")} route={`${ROUTES.DIAGNOSTICS}/${id}`} />
    </SettingsPage>
  );
};

const styles = StyleSheet.create({ loader: { padding: 24 } });
