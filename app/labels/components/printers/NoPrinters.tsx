/*
 * Fills the labels page with a request to connect a printer and two ways on. The flag
 * `ADD_PRINTER_WORKFLOW` decides whether the main button opens the printer settings itself or
 * leaves that to the caller. The link below it only calls `ignore`, so the caller has to remember
 * that choice and show the labels.
 */
import { Button, EmptyState } from "../../../components";
import { Page } from "../../../components/Page";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { useOpenPrinterSettings } from "../../../printers/useOpenPrinterSettings";

interface Props {
  /**
   * Called only while the flag is off.
   */
  readonly goToPrinterSettings: () => void;
  readonly ignore: () => void;
}

/** Shown in place of the labels until there is a printer. */
export const NoPrinters = ({ goToPrinterSettings, ignore }: Props) => {
  // Called whatever the flag says, because a hook must not depend on a condition.
  const openPrinterSettings = useOpenPrinterSettings();
  return (
    <Page title={t("Labels")} scrolls={false}>
      <EmptyState
        icon="printer"
        header={t("Connect a printer.")}
        caption={t("Let's get your printer connected to Kevra so you can start printing labels.")}
      >
        {isFlagEnabled("ADD_PRINTER_WORKFLOW") ? (
          <Button onPress={() => void openPrinterSettings()}>{t("Add printer")}</Button>
        ) : (
          <Button onPress={goToPrinterSettings}>{t("Go to settings")}</Button>
        )}
        <Button asLink onPress={ignore}>
          {t("I'll do it later")}
        </Button>
      </EmptyState>
    </Page>
  );
};
