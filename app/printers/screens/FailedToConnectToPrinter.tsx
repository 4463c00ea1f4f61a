/*
 * Tells people what to check when a new printer doesn't answer, and lets them start again. The
 * serial number comes from the set-up state and serves both the heading and the new start, while
 * the id comes from the printer itself. Trying again only dispatches `start`; this page doesn't
 * navigate.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Heading, Icon, Text, useAppTheme } from "../../components";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useSupportArticles } from "../../help/withSupportArticles";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { selectedPrinterSerial, start } from "../../peripherals/state/printerSetup";
import { TroubleshootingLink } from "../components/TroubleshootingLink";
import { ROUTES } from "../routes";

/** Says that the new printer can't be reached over any interface. */
export const FailedToConnectToPrinter = ({ printer }: { readonly printer: PrinterDevice }) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  // With no serial in the store, the heading and `start` get an empty text instead of undefined.
  const serial = useSelector(selectedPrinterSerial) ?? "";
  // The article may be missing, and its button is then left out. The troubleshooting link is there
  // in either case.
  const { PRINTER_SETUP: article } = useSupportArticles("PRINTER_SETUP");
  return (
    <Page title={t("Not connected")} parent={ROUTES.ROOT}>
      <View style={styles.page}>
        <Icon name="alert-octagon" size={48} color={colors.error} />
        <Heading variant="h6">{t("The printer %{serial} does not answer", { serial })}</Heading>
        <Text>{t("Turn the printer off and on again, and wait until its light is green.")}</Text>
        <Text>{t("Bring this device near the printer, or plug its USB cable in.")}</Text>
        <Text>{t("For Wi-Fi, both have to be in the same network.")}</Text>
        <Button onPress={() => dispatch(start(printer.id, serial))}>{t("Try again")}</Button>
        {article && (
          <Button outlined onPress={article.open}>
            {t("How to set up a printer")}
          </Button>
        )}
        <TroubleshootingLink text={t("Printer troubleshooting")} />
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({ page: { alignItems: "flex-start", gap: 16, padding: 16 } });
