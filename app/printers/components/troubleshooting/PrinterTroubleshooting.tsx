/*
 * Draws a drawer with five numbered steps, from restarting the printer to contacting support. It
 * opens on the page for the way in which the first configured printer is connected, and people can
 * switch to another; this changes the headline, while the steps stay the same. The steps get their
 * numbers and their links to help articles from here, so a new step means renumbering those after
 * it.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { Heading, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { useWebView } from "../../../components/WebView/useWebView";
import { SupportArticle } from "../../../core/application/support";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { selectConfiguredPrinters } from "../../../peripherals/state/configuredPrinters";
import { device } from "../../../platform/device";
import { BulletItem, ContactSupport, OnlineTroubleShooting, RebootDevice, ResetPrinter, Step } from "./steps";

/** One page for each way in which a printer can be connected. */
const getPages = () => [
  { key: INTERFACE_TYPES.USB, label: t("USB"), headline: t("For USB Printing") },
  { key: INTERFACE_TYPES.WIFI, label: t("Wi-Fi"), headline: t("For Wi-Fi Printing") },
  { key: INTERFACE_TYPES.BT, label: t("Bluetooth"), headline: t("For Bluetooth Printing") },
];

/** Most kitchens connect all their printers in the same way. */
const selectUsualWay = (state: State): InterfaceKey | undefined =>
  selectConfiguredPrinters(state)[0]?.configuredInterfaces?.[0];

/** What to try with a printer that does not print, the simplest first. */
export const PrinterTroubleshooting = ({ open, requestClose, cancel }: PopupProps) => {
  // Whoever stands at the printer may be signed out meanwhile.
  useIsForAll();
  // Built on each render and not once for the module, so that the labels are translated when they
  // are drawn.
  const pages = getPages();
  // The first interface of the first configured printer stands for all of them. It is undefined if
  // no printer is configured.
  const usualWay = useSelector(selectUsualWay);
  // The function runs only for the first render, so a later change of printers does not move
  // people off their page. findIndex gives -1 if no page matches, which Math.max turns into 0, the
  // USB page; Bluetooth gives 2.
  const [index, setIndex] = useState(() =>
    Math.max(
      0,
      pages.findIndex(({ key }) => key === usualWay),
    ),
  );
  const openWebView = useWebView();
  // Returns a handler and opens nothing yet, so that show(address) can be passed as an onPress
  // while drawing.
  const show = (address: string) => () => openWebView(address);
  // On iOS the restart bullet becomes a link to an article. Elsewhere its handler is undefined,
  // and the bullet is plain text.
  const isIos = device.info.platform === "ios";
  return (
    <Drawer visible={open} onClose={cancel} width={450}>
      <Drawer.Header title={t("Printer troubleshooting")} onClose={requestClose} />
      <Drawer.Content>
        <SegmentedButtonGroup
          activeIndex={index}
          buttons={pages.map(({ label }, at) => ({ label, onPress: () => setIndex(at) }))}
        />
        <Heading variant="h6">{pages[index]?.headline}</Heading>
        <Step title={t("Step 1 : Try the following:")}>
          <BulletItem>{t("Power off and then power on the printer.")}</BulletItem>
          <BulletItem onPress={show(SupportArticle.FORCE_QUIT)}>{t("Force quit Kevra")}</BulletItem>
        </Step>
        <RebootDevice
          stepNumber={2}
          deviceType={isIos ? t("iPad or iPhone") : t("device")}
          onOpenRestart={isIos ? show(SupportArticle.RESTART_DEVICE) : undefined}
        />
        <ResetPrinter stepNumber={3} onOpenFactoryReset={show(SupportArticle.PRINTER_FACTORY_RESET)} />
        <OnlineTroubleShooting
          stepNumber={4}
          onOpenPrinterSetupHelp={show(SupportArticle.PRINTER_SETUP)}
          onOpenOpenPrinterTroubleshooting={show(SupportArticle.PRINTER_TROUBLESHOOTING)}
        />
        <ContactSupport stepNumber={5} />
      </Drawer.Content>
    </Drawer>
  );
};
