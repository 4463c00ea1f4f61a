/*
 * Puts together the maintenance tab of a printer. A cloud printer gets its picture and a status
 * message, while a local one gets a group of actions in the picture's place. Details follow for
 * either kind if the store knows the device. The actions rely on hooks for the work, except for
 * the peeler chip, which tracks the progress of its own command.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { type IconName, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { useHistory } from "../../../router";
import { useFirmwareUpdate } from "../../useFirmwareUpdate";
import { usePrinterCommand } from "../../usePrinterCommand";
import { usePrinterMaintenance } from "../../usePrinterMaintenance";
import { PrinterReportModal } from "../PrinterReportModal";
import { PrinterAdvancedDetails } from "./advanced/PrinterAdvancedDetails";
import { CloudPrinterStatusMessage } from "./CloudPrinterStatusMessage";
import { DetailGroup } from "./DetailGroup";
import { getDiagnosticsPath } from "./paths";
import { PrinterPicture } from "./PrinterPicture";
import type { TabProps } from "./props";
import { TabPage } from "./TabPage";

/** The tab with settings that people rarely need. */
export const PrinterAdvanced = ({ printer }: TabProps) => {
  // The tab's printer is not the device record that the details need, so that is looked up by id.
  // If there is none, the details are left out.
  const device = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, printer.id));
  return (
    <TabPage
      picture={
        printer.isCloudPrinter ? <PrinterPicture status={printer.status} /> : <Actions printer={printer} />
      }
      keepsPicture={!printer.isCloudPrinter}
      articleId="PRINTER_SETTINGS_PRINTER_TROUBLESHOOTING"
    >
      {printer.isCloudPrinter && <CloudPrinterStatusMessage printer={printer} />}
      {device && <PrinterAdvancedDetails printer={device} />}
    </TabPage>
  );
};

/**
 * Rendered for local printers only; cloud printers are controlled by another device.
 */
const Actions = ({ printer }: TabProps) => {
  const { id } = printer;
  const { showPortal } = usePromisePortal();
  const history = useHistory();
  // Gets the whole printer, whereas the firmware check, the report and the diagnostics need just
  // its id.
  const { reboot, resetToFactory } = usePrinterMaintenance(printer);
  const checkFirmware = useFirmwareUpdate();
  return (
    <DetailGroup title={t("Maintenance")}>
      <Chip icon="update" onPress={() => void checkFirmware(id)}>
        {t("Check for firmware updates")}
      </Chip>
      <Chip icon="text-box-outline" onPress={() => showPortal(PrinterReportModal, { printerId: id })}>
        {t("Printer report")}
      </Chip>
      <Chip icon="information-outline" onPress={() => history.push(getDiagnosticsPath(id))}>
        {t("Diagnostics")}
      </Chip>
      <Chip icon="restart" onPress={() => void reboot()}>
        {t("Reboot")}
      </Chip>
      <Chip icon="cog-clockwise" onPress={() => void resetToFactory()}>
        {t("Factory reset")}
      </Chip>
      <PeelerChip serial={printer.serial ?? ""} />
    </DetailGroup>
  );
};

type SendPeelerStatus = "none" | "loading" | "success" | "error";

/**
 * The Record type makes the compiler demand an icon for each status. Loading keeps the icon of the
 * idle state, so the picture changes only once the result is there.
 */
const PEELER_ICONS: Readonly<Record<SendPeelerStatus, IconName>> = {
  none: "printer-pos",
  loading: "printer-pos",
  success: "printer-pos-check",
  error: "printer-pos-remove",
};

/** Switches the peeler on, which takes labels off their backing. */
const PeelerChip = ({ serial }: { readonly serial: string }) => {
  const { enablePeeler } = usePrinterCommand();
  const [status, setStatus] = useState<SendPeelerStatus>("none");
  // Loading is set before the command goes out, which disables the chip and prevents a second
  // command meanwhile. The command reports failure through err in its result. After either outcome
  // the chip can be pressed again, so a failed attempt can be repeated.
  const send = async () => {
    setStatus("loading");
    const { err } = await enablePeeler(serial);
    setStatus(err ? "error" : "success");
  };
  return (
    <Chip icon={PEELER_ICONS[status]} disabled={status === "loading"} onPress={() => void send()}>
      {t("Enable peeler")}
    </Chip>
  );
};
