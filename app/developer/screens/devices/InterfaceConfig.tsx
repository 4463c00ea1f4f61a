/*
 * Draws the dialog for connection timeouts, attempts and the BLE print choice. The values live
 * with the parent: an edit goes out through onChange as an object with just the changed field, and
 * comes back in settings. Nothing takes effect by typing, as onApply is the separate step for
 * that.
 */
import { Button } from "../../../components/Button";
import { DialogBox } from "../../../components/DialogBox";
import { RadioButtons } from "../../../components/RadioButtons";
import { Heading } from "../../../components/Text";
import { TextInput } from "../../../components/TextInput";
import { BLE_PRINT_CONFIG, type BlePrintConfig } from "../../../peripherals/printers/constants";

/**
 * One flat object for the whole dialog, so that a change can be merged into it by field name.
 */
export interface InterfaceSettings {
  /** In milliseconds. */
  readonly wifiConnectTimeout: number;
  /**
   * Handed on as connectRetries when the settings are applied, as is its Bluetooth counterpart.
   */
  readonly wifiConnectAttempts: number;
  /** In milliseconds. */
  readonly btConnectTimeout: number;
  readonly btConnectAttempts: number;
  readonly blePrintConfig: BlePrintConfig;
}

const BLE_OPTIONS = [
  { label: "Disabled", value: BLE_PRINT_CONFIG.DISABLED },
  { label: "Print only on BLE", value: BLE_PRINT_CONFIG.ONLY },
  { label: "Print on BLE as backup", value: BLE_PRINT_CONFIG.OPTION },
];

interface Props {
  readonly isOpen: boolean;
  readonly settings: InterfaceSettings;
  readonly onChange: (changes: Partial<InterfaceSettings>) => void;
  readonly onApply: () => void;
  readonly onClose: () => void;
}

/** Sets how long and how often to try connecting for a send. It replaces the values of each send. */
export const InterfaceConfig = ({ isOpen, settings, onChange, onApply, onClose }: Props) => {
  // A plain function and not a component: a component defined in here would be a new type at each
  // render, and its input would be mounted again and lose the focus while typing. Text is parsed
  // at each change, so "750ms" becomes 750, and an emptied field gives NaN, which turns into 0 and
  // is shown as "0". The excluded key is the one setting that isn't a number.
  const renderNumber = (label: string, name: Exclude<keyof InterfaceSettings, "blePrintConfig">) => (
    <TextInput
      label={label}
      inputMode="numeric"
      value={String(settings[name])}
      onChangeText={(text) => onChange({ [name]: Number.parseInt(text, 10) || 0 })}
    />
  );
  return (
    <DialogBox open={isOpen} close={onClose} title="Interface Config">
      <DialogBox.Content>
        <Heading variant="subtitle1">WiFi</Heading>
        {renderNumber("WiFi Connect Timeout", "wifiConnectTimeout")}
        {renderNumber("WiFi Connect Attempts", "wifiConnectAttempts")}
        <Heading variant="subtitle1">Bluetooth</Heading>
        {renderNumber("Bluetooth Connect Timeout", "btConnectTimeout")}
        {renderNumber("Bluetooth Connect Attempts", "btConnectAttempts")}
        <Heading variant="subtitle1">BLE print configuration</Heading>
        <RadioButtons
          accessibilityLabel="BLE print configuration"
          data={BLE_OPTIONS}
          value={settings.blePrintConfig}
          onValueChange={(blePrintConfig) => onChange({ blePrintConfig })}
        />
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button onPress={onApply}>Apply</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
