import { useEffect, useEffectEvent } from "react";
import { useOpenPrinterSettings } from "../../printers/useOpenPrinterSettings";
import { useHistory } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";

/**
 * Route that only opens the printer settings, which are a pop-up. It is replaced, so that "Back" does not open them
 * again.
 */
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
