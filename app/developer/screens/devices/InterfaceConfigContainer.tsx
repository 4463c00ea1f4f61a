/*
 * Holds the settings of the interface dialog and sends them to the store on Apply. Edits are
 * merged into local state first, so closing the dialog without applying leaves the store as it
 * was.
 */
import { useState } from "react";
import { useDispatch } from "react-redux";
import {
  BLE_PRINT_CONFIG,
  BT_CONNECT_ATTEMPTS,
  BT_TIMEOUT,
  WIFI_CONNECT_ATTEMPTS,
  WIFI_CONNECT_TIMEOUT,
} from "../../../peripherals/printers/constants";
import { changeInterfaceConfig } from "../../../peripherals/state/deviceManager";
import { setBlePrintConfig } from "../../../peripherals/state/printers";
import { InterfaceConfig, type InterfaceSettings } from "./InterfaceConfig";

/**
 * The starting values come from constants and not from the store, so a newly mounted screen shows
 * these even after other values were applied.
 */
const DEFAULTS: InterfaceSettings = {
  wifiConnectTimeout: WIFI_CONNECT_TIMEOUT,
  wifiConnectAttempts: WIFI_CONNECT_ATTEMPTS,
  btConnectTimeout: BT_TIMEOUT,
  btConnectAttempts: BT_CONNECT_ATTEMPTS,
  blePrintConfig: BLE_PRINT_CONFIG.DISABLED,
};

interface Props {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** Keeps the entered values while its screen is there, also while the dialog is closed. */
export const InterfaceConfigContainer = ({ isOpen, onClose }: Props) => {
  const dispatch = useDispatch();
  const [settings, setSettings] = useState(DEFAULTS);
  // Dispatches all three actions each time, changed or not, so untouched fields are applied with
  // the values on display. The flat settings are split by interface, and both get the same two
  // field names. No action is sent for BLE timeouts, as BLE has just its print choice here.
  const apply = () => {
    const { wifiConnectTimeout, wifiConnectAttempts, btConnectTimeout, btConnectAttempts } = settings;
    const wifi = { connectTimeout: wifiConnectTimeout, connectRetries: wifiConnectAttempts };
    const bluetooth = { connectTimeout: btConnectTimeout, connectRetries: btConnectAttempts };
    dispatch(changeInterfaceConfig("WiFi", wifi));
    dispatch(changeInterfaceConfig("BT", bluetooth));
    dispatch(setBlePrintConfig(settings.blePrintConfig));
    onClose();
  };
  return (
    <InterfaceConfig
      isOpen={isOpen}
      settings={settings}
      onChange={(changes) => setSettings({ ...settings, ...changes })}
      onApply={apply}
      onClose={onClose}
    />
  );
};
