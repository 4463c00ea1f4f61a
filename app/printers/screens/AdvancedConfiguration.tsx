/*
 * Shows the network address and the port of one printer, and lets people change the port. The port
 * shown comes from the printer's configuration or from a default. Pressing it opens a drawer that
 * keeps its own copy of the text, strips whatever can't belong to a port while somebody types, and
 * dispatches the new port on saving. Nothing is stored until then.
 */
import { useState } from "react";
import { useDispatch } from "react-redux";
import { Divider, ListItem, type PopupProps, TextInput, usePromisePortal } from "../../components";
import { Drawer } from "../../components/Drawer";
import { Notice } from "../../components/Notice";
import { Page } from "../../components/Page";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { updatePrinterPort } from "../../peripherals/state/printers";
import { DEFAULT_PORT } from "../../peripherals/zebra/constants";
import { isPrinterPort } from "../ports";
import { ROUTES } from "../routes";

interface PortProps extends PopupProps {
  readonly printer: PrinterDevice;
}

/**
 * The fallback uses `||`, so a port of 0 or an empty one gives the default as well as a missing
 * one. The result is text, to be compared with what is typed.
 */
const getPort = ({ configuration }: PrinterDevice): string => String(configuration?.port || DEFAULT_PORT);

/** Digits up to the first point. */
const sanitizePort = (text: string): string => text.split(".")[0]?.replace(/\D/g, "") ?? "";

/** Sets another port. The printer restarts for that, and the drawer doesn't wait for it. */
const CustomPortConfig = ({ printer, open, requestClose, cancel }: PortProps) => {
  const dispatch = useDispatch();
  const [port, setPort] = useState(getPort(printer));
  // This compares text and not numbers: with 9100 configured, "09100" counts as a change.
  useUnsaved(port !== getPort(printer));
  const save = () => {
    // There is no check here, because the button is disabled unless `isPrinterPort` accepts the
    // text. It is also disabled once `open` is false, so a second press on a closing drawer
    // doesn't dispatch again.
    dispatch(updatePrinterPort(printer.id, port));
    requestClose();
  };
  // Input passes through `sanitizePort` first: "91a0.5" is cut to "91a0" and then becomes "910".
  // An empty field shows no error, so that it can be cleared and retyped, but it can't be saved.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Custom Port")} onClose={requestClose} />
      <Drawer.Content scrollEnabled={false}>
        <TextInput
          label={t("Port")}
          inputMode="numeric"
          value={port}
          onChangeText={(text) => setPort(sanitizePort(text))}
          error={port === "" || isPrinterPort(port) ? null : t("A port is a number from 1 to 65535.")}
        />
        <Drawer.FooterButton
          text={t("Save and Reboot Printer")}
          disabled={!open || !isPrinterPort(port)}
          onPress={save}
        />
      </Drawer.Content>
    </Drawer>
  );
};

export const AdvancedConfiguration = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { showPortal } = usePromisePortal();
  return (
    <Page title={t("Advanced Configuration")} parent={`${ROUTES.PRINTERPAGE}/${printer.id}`}>
      <Notice
        light
        text={t(
          "These settings should not be changed unless network conditions prohibit printing using thes default configuration.",
        )}
      />
      <ListItem title={t("IP Address")} description={printer.ipAddress} />
      <Divider />
      <ListItem
        title={t("Port")}
        description={getPort(printer)}
        onPress={() => showPortal(CustomPortConfig, { printer })}
      />
      <Divider />
    </Page>
  );
};
