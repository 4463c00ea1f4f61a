/*
 * Shows the printers in sections by label size, with a last section for those without one. Opening
 * the screen first clears a set-up that was left midway and then starts a search. The refresh
 * button and the choice of a device start the same search again. Results come back through the
 * store, and the sections are computed from it at each drawing. A hint about a refused local
 * network and a link to failed print jobs appear only when they apply.
 */
import { useCallback, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Heading, Text, usePromisePortal } from "../../components";
import { AnimatableRefreshButton } from "../../components/AnimatableRefreshButton";
import { AppSettingsButton } from "../../components/AppSettingsButton";
import { FindDevices } from "../../components/FindDevices";
import { Page } from "../../components/Page";
import { Spinner } from "../../components/Spinner";
import { logLabels } from "../../core/logging";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { isZebra } from "../../peripherals/state/configuredPrinters";
import { allDevices, isDiscovering as selectIsDiscovering } from "../../peripherals/state/devices";
import { REFRESH_MODES, refreshPrinters } from "../../peripherals/state/printerSetup";
import { network } from "../../platform/network";
import { selectFailedPrintJobs } from "../../printing/state/printJobs";
import { SETTINGS_ROOT } from "../../router/paths";
import { PrinterRow } from "../components/PrinterRow";
import { PrintQueueDrawer } from "../components/printQueue/PrintQueueDrawer";
import { Section } from "../components/Section";
import { TroubleshootingLink } from "../components/TroubleshootingLink";
import { useEndOfSetup } from "../useEndOfSetup";

/** Groups the printers by their label size. Those without one come last. */
const getSections = (devices: readonly PrinterDevice[]) => {
  // A configured printer stays in the list even with no interfaces, while one that is not
  // configured needs at least one to be shown.
  const printers = devices.filter(
    (device) => isZebra(device) && (device.configuredPrinter === true || device.interfaces.length > 0),
  );
  // A missing size becomes an empty array, which flatMap drops, and the set leaves one entry for
  // each size. Three printers with 2x1, none and 2x1 give the single size 2x1. The test for others
  // below treats a missing size in the same way, so no printer is lost or listed twice.
  const sizes = new Set(printers.flatMap(({ labelSize }) => labelSize || []));
  // The sizes are sorted as text, so one that begins with 10 comes before one that begins with 2.
  // The flag for an empty list keeps the last section on the screen with its spinner when there is
  // nothing to show.
  return {
    sized: [...sizes].toSorted().map((size) => ({
      size,
      printers: printers.filter(({ labelSize }) => labelSize === size),
    })),
    others: printers.filter(({ labelSize }) => !labelSize),
    isEmpty: printers.length === 0,
  };
};

/** Tells that people have refused the local network. Without it no search finds anything, and the system does not say why. */
const LocalNetworkHint = () => {
  const [isRefused, setIsRefused] = useState(false);
  useEffect(() => {
    const check = async () => {
      // Only a plain false counts as refused. Where the platform has no such check, the optional
      // call gives undefined and no hint appears.
      if ((await network.isLocalNetworkAllowed?.()) !== false) return;
      logLabels("Local Network permission disabled", { "%error": "Permission is disabled" });
      setIsRefused(true);
    };
    // An effect cannot await, so a failure is caught here. It is logged, and the hint stays
    // hidden.
    check().catch((error: unknown) => logLabels.error("LOCAL_NETWORK_NOT_CHECKED", error));
  }, []);
  if (!isRefused) return null;
  return (
    <View role="alert" style={styles.centred}>
      <Heading level={2} variant="h6">
        {t("Turn on Local Network")}
      </Heading>
      <Text>
        {t('To use printers with Kevra app "Go to Settings" below and turn on "Local Network" permission')}
      </Text>
      <AppSettingsButton />
    </View>
  );
};

/** Lists this device's printers, and those nearby that can be added. */
export const Printers = () => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const failedJobs = useSelector(selectFailedPrintJobs);
  const isDiscovering = useSelector(selectIsDiscovering);
  const { sized, others, isEmpty } = getSections(Object.values(useSelector(allDevices)));
  // Must stay the same function between drawings, because the effect below depends on it and would
  // otherwise start a new search after each one.
  const refresh = useCallback(() => void dispatch(refreshPrinters(REFRESH_MODES.MANUAL)), [dispatch]);
  const endSetup = useEndOfSetup();
  // The reset comes first, since both work on the state of the set-up and a later reset could undo
  // what the search has begun.
  useEffect(() => {
    endSetup();
    refresh();
  }, [endSetup, refresh]);
  const toRow = (printer: PrinterDevice) => <PrinterRow key={printer.id} printer={printer} />;
  return (
    <Page
      title={t("Printers")}
      parent={SETTINGS_ROOT}
      actions={
        <>
          {failedJobs > 0 && (
            <Button asLink aria-label={t("Printer Queue")} onPress={() => showPortal(PrintQueueDrawer)}>
              {t("(%{queueErrorsSize}) PRINT QUEUE", { queueErrorsSize: failedJobs })}
            </Button>
          )}
          <AnimatableRefreshButton isRefreshing={isDiscovering} onRefreshPress={refresh} />
        </>
      }
    >
      <LocalNetworkHint />
      {sized.map(({ size, printers }) => (
        <Section key={size} title={t("%{labelSize} Labels", { labelSize: size })}>
          {printers.map(toRow)}
        </Section>
      ))}
      {(isEmpty || others.length > 0) && (
        <Section title={t("Other printers")} right={(isEmpty || isDiscovering) && <Spinner size="small" />}>
          {others.map(toRow)}
        </Section>
      )}
      <View style={styles.centred}>
        <FindDevices kind="printer" onChosen={refresh} />
        <TroubleshootingLink text={t("Help: My printer isn't here")} />
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({ centred: { alignItems: "center", gap: 8, padding: 16 } });
