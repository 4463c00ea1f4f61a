import { useEffect, useEffectEvent } from "react";
import { useOpenPrinterSettings } from "../../printers/useOpenPrinterSettings";
import { useHistory } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";

/** The address of a pop-up. Nobody comes back to it. */
const PrinterPortalTrigger = () => {
  const history = useHistory();
  const openPrinterSettings = useOpenPrinterSettings();
  const open = useEffectEvent(async () => {
    history.replace(SETTINGS_ROOT);
    await openPrinterSettings();
  });
  useEffect(() => void open(), []);
  return null;
};

export default PrinterPortalTrigger;
