/*
 * Explains the printer test and opens it as a pop-up where the platform can open ports of its own.
 * Elsewhere the button is missing and the caption carries an extra note for browsers. The test
 * screen itself is imported on demand.
 */
import { Button, EmptyState, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { sockets } from "../../platform/sockets";
import { getBrowserNote } from "../../printers/networkTest/browserNote";
import { lazyScreen } from "../../router";
import { TOOLS_ROOT } from "../../router/paths";

/**
 * The module has a named export, and the loader is given an object with a default one. The import
 * sits in a function, so this page loads without the test.
 */
const PrinterNetworkTestScreen = lazyScreen(async () => ({
  default: (await import("../../printers/networkTest/PrinterNetworkTestScreen")).PrinterNetworkTestScreen,
}));

/** Starts the test for a printer that does not answer over Wi-Fi. */
export const PrinterNetworkTest = () => {
  const { showPortal } = usePromisePortal();
  const needsTwo = t("You will need two devices to test the diagnostics.");
  return (
    <Page title={t("Printer Network Test")} parent={TOOLS_ROOT} scrolls={false}>
      <EmptyState
        icon="lan-connect"
        header={t("These instructions will help you troubleshoot if your printer is connected via wifi.")}
        caption={sockets.ownPorts ? needsTwo : `${needsTwo} ${getBrowserNote()}`}
      >
        {sockets.ownPorts && (
          <Button size="large" onPress={() => showPortal(PrinterNetworkTestScreen)}>
            {t("Start Diagnostics")}
          </Button>
        )}
      </EmptyState>
    </Page>
  );
};
