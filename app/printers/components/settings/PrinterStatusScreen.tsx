/*
 * Shows a printer's state as a picture, an icon and a message, with the actions that suit it. All
 * of these follow from the status in the printer passed in, so a command changes nothing on the
 * screen until a new status arrives. Local printers can be paused, renamed or removed and have
 * their queue opened here, while cloud printers get a message in place of the actions. The
 * connection test needs a local printer that is ready.
 */
import { useSelector } from "react-redux";
import { Heading, Text, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { PAUSE, UNPAUSE } from "../../../peripherals/zebra/constants";
import { clock } from "../../../platform/clock";
import { getStatusMessage } from "../../statusTexts";
import { usePrinterCommand } from "../../usePrinterCommand";
import { RemovePrinterModal } from "../printerPage/RemovePrinterModal";
import { PrintQueueDrawer } from "../printQueue/PrintQueueDrawer";
import { PrinterStatusIcon } from "../status/PrinterStatusIcon";
import { CloudPrinterStatusMessage } from "./CloudPrinterStatusMessage";
import { DetailGroup } from "./DetailGroup";
import { PrinterPicture } from "./PrinterPicture";
import type { TabProps } from "./props";
import { RenamePrinterDrawer } from "./RenamePrinterDrawer";
import { TabPage } from "./TabPage";

/** Milliseconds until a printer's status shows a pause. */
const PAUSE_TAKES = 1000;

export const PrinterStatusScreen = ({ printer }: TabProps) => {
  const { testPrint } = usePrinterCommand();
  const { status, name, model, serial, isCloudPrinter } = printer;
  // The name and the model go in with the status, so the texts can speak of this very printer.
  const { title, message } = getStatusMessage(status, name, model);
  return (
    <TabPage
      picture={<PrinterPicture status={status} />}
      articleId="PRINTER_SETTINGS_STATUS"
      action={{
        text: t("Test connection"),
        isEnabled: !isCloudPrinter && status === PrinterStatus.READY,
        onPress: () => testPrint(serial ?? ""),
      }}
    >
      <PrinterStatusIcon printerStatus={status} isCloudPrinter={isCloudPrinter} size={56} />
      <Heading level={2} variant="h5">
        {title}
      </Heading>
      <Text style={{ maxWidth: 320, textAlign: "center" }}>{message}</Text>
      {printer.isCloudPrinter ? (
        <CloudPrinterStatusMessage printer={printer} />
      ) : (
        <LocalPrinterActions printer={printer} />
      )}
    </TabPage>
  );
};

/**
 * Rendered for local printers alone, since its commands go straight to the printer by serial
 * number. The queue and the rename drawer need no more than the shared printer data.
 */
const LocalPrinterActions = ({ printer }: { readonly printer: CommonPrinterData }) => {
  const { showPortal } = usePromisePortal();
  const { sendCommand, synchronizePrinterStatus } = usePrinterCommand();
  // Removing needs the device itself, not the shared data, so that chip is missing while the store
  // has no device with this id.
  const device = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, printer.id));
  const serial = printer.serial ?? "";
  // Decides both the chip's text and the command it sends, which keeps the two in step.
  const isPaused = printer.status === PrinterStatus.PRINTER_PAUSED;
  // The direction comes from the last known status. A second press before the new status is in
  // sends the same command again instead of undoing the first.
  const pause = () => {
    sendCommand(serial, isPaused ? UNPAUSE : PAUSE);
    // Asking at once could still bring the old status, and the chip would go on offering what was
    // just done. The timer is not tied to the screen, so the check is made even if people have
    // left it by then.
    clock.setTimeout(() => synchronizePrinterStatus(serial), PAUSE_TAKES);
  };
  return (
    <DetailGroup title={t("What you can do")}>
      <Chip icon="pause" onPress={pause}>
        {isPaused ? t("Resume printing") : t("Pause printing")}
      </Chip>
      <Chip icon="tray-full" onPress={() => showPortal(PrintQueueDrawer, { printerId: printer.id })}>
        {t("Open print queue")}
      </Chip>
      <Chip icon="pencil" onPress={() => showPortal(RenamePrinterDrawer, { printer })}>
        {t("Rename Printer")}
      </Chip>
      {device && (
        <Chip icon="trash-can-outline" onPress={() => showPortal(RemovePrinterModal, { printer: device })}>
          {t("Remove printer")}
        </Chip>
      )}
    </DetailGroup>
  );
};
