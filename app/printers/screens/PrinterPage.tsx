/*
 * Shows one printer's state and leads to everything that can be done with it. Rows either open
 * another page under the printer's id or start an action, and some appear only when a feature, the
 * printer's state or its label size calls for them. Setting the default printer and rebooting ask
 * for confirmation first, while calibration and test print are sent at once. The page can also be
 * opened with a query that starts the firmware check.
 */
import { useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, ListItem, usePromisePortal } from "../../components";
import { confirm } from "../../components/confirm";
import { Page } from "../../components/Page";
import { isFlagEnabled } from "../../core/application/devFlags";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { labelSizeOf } from "../../peripherals/printers/labelSize";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDevicesByLabelSize } from "../../peripherals/state/configuredPrinters";
import { sendPrinterCommand } from "../../peripherals/state/printerCommands";
import { bleReset } from "../../peripherals/state/printerSetup";
import { CALIBRATE, TEST_PRINT } from "../../peripherals/zebra/constants";
import { setDefaultPrinter } from "../../printing/printers/printerMutations";
import { findWanted } from "../../printing/printers/usualPrinter";
import { useHistory, useLocation } from "../../router";
import { parseQuery } from "../../router/queryString";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { ResetFailedModal } from "../components/connections/SetupModals";
import { RemovePrinterModal } from "../components/printerPage/RemovePrinterModal";
import { PrinterStatusIcon } from "../components/status/PrinterStatusIcon";
import { PrinterStatusMessage } from "../components/status/PrinterStatusMessage";
import { recoverCalibration } from "../explainPrinterStatus";
import { nameOf } from "../nameOf";
import { ROUTES } from "../routes";
import { hasForgetfulSensor } from "../sensorRecovery";
import { getStatusMessage, getStatusSummary } from "../statusTexts";
import { useFirmwareUpdate } from "../useFirmwareUpdate";

/**
 * While a printer is in one of these states the reboot row is hidden, so that a restart can't cut
 * into an update or another restart. Undefined is part of the type because a printer may have no
 * status yet. Such a printer does not count as busy.
 */
const BUSY: readonly (PrinterStatus | undefined)[] = [
  PrinterStatus.REBOOTING,
  PrinterStatus.UPDATING_FIRMWARE,
];

interface LinkProps {
  readonly title: string;
  readonly detail?: string | null;
  /**
   * The route without the id. The row adds a slash and the printer's id itself.
   */
  readonly path: string;
  readonly printer: PrinterDevice;
}

/**
 * Goes to a page about the same printer. The history entry is pushed, so going back returns here.
 */
const LinkRow = ({ title, detail, path, printer: { id } }: LinkProps) => {
  const history = useHistory();
  return (
    <>
      <ListItem title={title} description={detail} onPress={() => history.push(`${path}/${id}`)} />
      <Divider />
    </>
  );
};

interface ActionProps {
  readonly title: string;
  readonly action: string;
  /**
   * Makes the button red. It does not add a confirmation, which is up to the handler.
   */
  readonly isDangerous?: boolean;
  readonly onPress: () => void;
}

/**
 * Only the button reacts to a press. The row itself has no handler, unlike the rows that open a
 * page.
 */
const ActionRow = ({ title, action, isDangerous = false, onPress }: ActionProps) => (
  <>
    <ListItem
      title={title}
      right={
        <Button asLink type={isDangerous ? "red" : "blue"} onPress={onPress}>
          {action}
        </Button>
      }
    />
    <Divider />
  </>
);

/**
 * A printer without a status is shown as unknown. Pressing the row opens the connections page.
 */
const StatusRow = ({
  printer: { id, printerStatus = PrinterStatus.UNKNOWN },
}: {
  readonly printer: PrinterDevice;
}) => {
  const history = useHistory();
  return (
    <>
      <ListItem
        title={t("Status")}
        description={getStatusSummary(printerStatus)}
        right={<PrinterStatusIcon printerStatus={printerStatus} />}
        onPress={() => history.push(`${ROUTES.PRINTERCONNECTIONS}/${id}`)}
      />
      <Divider />
    </>
  );
};

/** Says what is wrong with the printer, and what to do. */
const Complaint = ({
  printer: { printerStatus = PrinterStatus.UNKNOWN, printerName, model },
}: {
  /**
   * Whatever is not ready gets a message, and that includes a missing status, which counts as
   * unknown. For a ready printer the result is false, which React does not render.
   */
  readonly printer: PrinterDevice;
}) =>
  printerStatus !== PrinterStatus.READY && (
    <>
      <View role="status" style={styles.complaint}>
        <PrinterStatusMessage
          status={printerStatus}
          message={getStatusMessage(printerStatus, printerName, model).message}
        />
      </View>
      <Divider />
    </>
  );

/** Makes this printer the default one for its label size. */
const DefaultPrinterRow = ({ printer }: { readonly printer: PrinterDevice }) => {
  const labelSize = labelSizeOf(printer) ?? "";
  // The hook gets the mutation along with the event name and the text for a failure, so the
  // handler below needs no error handling of its own.
  const { save } = useSave((commit) => setDefaultPrinter(commit, printer), {
    event: "DEFAULT_PRINTER_NOT_SET",
    text: t("The default printer could not be changed. It is still the same one."),
    log: logLabels,
  });
  // The second paragraph is there only for a shared printer. Otherwise its entry is false or
  // undefined and is filtered out before joining, so that no such word or empty paragraph gets
  // into the text.
  const ask = async () => {
    const isWanted = await confirm({
      title: t("Set as default"),
      text: [
        t("Labels of %{labelSize} will come out at %{printer}, unless somebody chooses another printer.", {
          labelSize,
          printer: nameOf(printer),
        }),
        printer.configuration?.isShared &&
          t(
            "Other devices will print there, too, unless they have a default printer of their own for this size.",
          ),
      ]
        .filter(Boolean)
        .join("\n\n"),
      confirmText: t("Set as default"),
      isHarmless: true,
    });
    // Nothing is saved unless the user confirms.
    if (isWanted) await save();
  };
  return (
    <ActionRow
      title={t("Default printer")}
      action={t("Set as default for %{labelSize}", { labelSize })}
      onPress={() => void ask()}
    />
  );
};

/** Restarts the printer. It is connected again as soon as it is back. */
const RebootRow = ({ printerId }: { readonly printerId: string }) => {
  const dispatch = useDispatch();
  // Asks first, because the printer can't be used while it restarts. The reset is dispatched by
  // printer id and only after a yes.
  const ask = async () => {
    const isWanted = await confirm({
      title: t("Reboot printer?"),
      text: t("This will take about 30 seconds, and the printer will be inaccessible during this time."),
      confirmText: t("Reboot"),
      isHarmless: true,
    });
    if (isWanted) dispatch(bleReset(printerId));
  };
  return <ActionRow title={t("Reboot")} action={t("Reboot Printer")} onPress={() => void ask()} />;
};

/** Opens the firmware update if this page was opened for it. */
const useFirmwareRequest = (open: () => void): void => {
  const { search } = useLocation();
  // An effect event reads the current query and callback without being a dependency, so the effect
  // need not run again when either of them changes.
  const openOnce = useEffectEvent(() => parseQuery(search).updateFirmware && open());
  // Runs on mount only. If it depended on the query or on the callback, which is new on each
  // render, the firmware check could open again and again. The void drops the result, since an
  // effect may return nothing but a cleanup function.
  useEffect(() => void openOnce(), []);
};

/** The page with all settings and actions for one printer. */
export const PrinterPage = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { connected, isDefault, printerStatus, configuration } = printer;
  const labelSize = labelSizeOf(printer);
  // Tells whether this printer is the one that labels of its size go to now, given the printers
  // for that size and the device's preferences. The selector returns a plain boolean, so changes
  // to other printers render the page again only if the answer changes.
  const getsLabels = useSelector((state: State) => {
    const size = labelSize ?? "";
    // Only the first match counts. With no match it is undefined, and the comparison below gives
    // false.
    const [usual] = findWanted(
      selectPrinterDevicesByLabelSize(size)(state),
      size,
      selectDevicePreferences(state),
    );
    return usual?.id === printer.id;
  });
  // Decides whether the row for the advanced configuration is there.
  const hasAdvanced = useSelector(selectFeatureToggleEnabled("ADVANCED_PRINTER_CONFIG"));
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const checkFirmware = useFirmwareUpdate();
  // Used by both the update button and the query in the address, so the two start the same check.
  const openFirmware = () => void checkFirmware(printer.id);
  useFirmwareRequest(openFirmware);
  // The default row is hidden only if the printer is marked as default and also gets the labels. A
  // printer marked as default while another one is found for its size still shows the row, so the
  // user can settle it. The sensor row needs both a sensor of that kind and a known label size.
  // Rebooting needs its flag and a printer that is not busy. The last action row names its reach:
  // a shared printer is removed from all devices, another one just from this device.
  return (
    <Page title={nameOf(printer)} parent={ROUTES.ROOT}>
      <Complaint printer={printer} />
      <LinkRow
        {...{ printer }}
        title={t("Printer Name")}
        detail={printer.printerName}
        path={ROUTES.PRINTERNAME}
      />
      <StatusRow printer={printer} />
      <LinkRow {...{ printer }} title={t("Label Size")} detail={labelSize} path={ROUTES.EDITLABELSIZE} />
      <LinkRow
        {...{ printer }}
        title={t("Connections")}
        detail={connected.length > 0 ? t("Connected") : t("Not connected")}
        path={ROUTES.PRINTERCONNECTIONS}
      />
      <LinkRow {...{ printer }} title={t("Print Options")} path={ROUTES.OPTIONS} />
      <ActionRow
        title={t("Calibrate Printer")}
        action={t("CALIBRATE")}
        onPress={() => dispatch(sendPrinterCommand(CALIBRATE, printer))}
      />
      <ActionRow
        title={t("Test Print")}
        action={t("TEST PRINT")}
        onPress={() => dispatch(sendPrinterCommand(TEST_PRINT, printer))}
      />
      <LinkRow {...{ printer }} title={t("Details")} path={ROUTES.DETAILS} />
      {hasAdvanced && (
        <LinkRow {...{ printer }} title={t("Advanced Configuration")} path={ROUTES.ADVANCED_CONFIGURATION} />
      )}
      <ActionRow title={t("Check for firmware updates")} action={t("Update")} onPress={openFirmware} />
      {hasForgetfulSensor(printer) && labelSize && (
        <ActionRow
          title={t("Label sensor")}
          action={t("Recover Sensor Calibration")}
          onPress={() => void recoverCalibration(printer)}
        />
      )}
      {!(isDefault && getsLabels) && <DefaultPrinterRow printer={printer} />}
      {isFlagEnabled("PRINTER_SETTINGS_REBOOT") && !BUSY.includes(printerStatus) && (
        <RebootRow printerId={printer.id} />
      )}
      <ActionRow
        title={configuration?.isShared ? t("Remove from all devices") : t("Remove from this device")}
        action={t("REMOVE PRINTER")}
        isDangerous
        onPress={() => showPortal(RemovePrinterModal, { printer })}
      />
      <ResetFailedModal />
    </Page>
  );
};

const styles = StyleSheet.create({ complaint: { padding: 16 } });
