/*
 * Draws the advanced settings of one printer as a column of rows: choices for darkness, speed and
 * resolution, typed fields for the address and port, and plain facts. The choices go through
 * `save`, while a typed address or port is checked here first and then dispatched to the store. No
 * stored value is copied into state here, so a change becomes visible when the `printer` prop
 * brings it back. Below the divider come the names and values from usePrinterDetails, whose `read`
 * is also what the retry button calls.
 */
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, Loader, Text } from "../../../../components";
import SnackbarManager from "../../../../components/snackbar/SnackbarManager";
import { DEFAULT_PRINT_DPI } from "../../../../core/equipment";
import type { State } from "../../../../core/store/state";
import { t } from "../../../../core/translator";
import type { PrinterDevice } from "../../../../peripherals/deviceManager/devices";
import { ipAddressChanged, updateDevice } from "../../../../peripherals/state/deviceManager";
import { selectProfileByIdOrSize } from "../../../../peripherals/state/printerLabelSizes";
import { updatePrinterPort } from "../../../../peripherals/state/printers";
import { DEFAULT_PORT } from "../../../../peripherals/zebra/constants";
import { selectAuthedPersonId } from "../../../../state/auth/personAuth";
import { ipAddressValidator, withoutLeadingZeros } from "../../../ipAddresses";
import { isPrinterPort } from "../../../ports";
import { useChangePrinter } from "../../../useChangePrinter";
import { usePrinterDetails } from "../../../usePrinterDetails";
import {
  EditTextRow,
  generateOptionsInNumberRange,
  InfoRow,
  SelectRow,
  toNumberOptions,
} from "./PrinterAdvancedRow";

/**
 * Both ends count, so this list has 31 options, 0 to 30.
 */
const DARKNESS_OPTIONS = generateOptionsInNumberRange(0, 30);
const SPEED_OPTIONS = generateOptionsInNumberRange(1, 14);
/**
 * A printer with another resolution still shows its own number, because the row prints the value
 * and doesn't look it up among the options.
 */
const DPI_OPTIONS = toNumberOptions([203, 300]);

/** The settings that the application has for a printer, followed by those that the printer reports. */
export const PrinterAdvancedDetails = ({ printer }: { readonly printer: PrinterDevice }) => {
  // A printer whose configuration is undefined gets an empty one, so the rows can read its fields:
  // darkness and speed then show a dash, and the port falls back to its default.
  const { id, configuration = {}, dpi, ipAddress } = printer;
  const dispatch = useDispatch();
  const { save } = useChangePrinter();
  const { isLoading, isMissing, names, details, read } = usePrinterDetails(printer);
  const personId = useSelector(selectAuthedPersonId);
  const profile = useSelector((state: State) => selectProfileByIdOrSize(state, configuration.mediaProfile));

  // A refused text leads to a message and no dispatch. EditTextRow then drops what was typed and
  // shows the stored address again.
  const changeAddress = (text: string) => {
    if (!ipAddressValidator(text))
      return SnackbarManager.show(t("An IP address is four numbers up to 255, such as 192.168.1.20."));
    // Both dispatches below must get this same text, or the device and the handlers of the change
    // would disagree about the address.
    const address = withoutLeadingZeros(text);
    dispatch(updateDevice(id, { ipAddress: address }));
    // `printer` is the one of this render, so the action carries the device with its earlier
    // address next to the new one.
    dispatch(ipAddressChanged(printer, address));
  };
  // The port travels on as text, not as a number: typing 6101 dispatches "6101". A text such as
  // 99999 ends at the check, with a message.
  const changePort = (text: string) => {
    if (!isPrinterPort(text)) return SnackbarManager.show(t("A port is a number from 1 to 65535."));
    dispatch(updatePrinterPort(id, text));
  };
  return (
    <View style={styles.rows}>
      {profile && <InfoRow label={t("Label profile")} value={profile.label} />}
      <SelectRow
        label={t("Darkness")}
        value={configuration.darkness}
        options={DARKNESS_OPTIONS}
        onChangeEnd={(darkness) => void save(id, { darkness })}
      />
      <SelectRow
        label={t("Speed")}
        value={configuration.speed}
        options={SPEED_OPTIONS}
        onChangeEnd={(speed) => void save(id, { speed })}
      />
      <SelectRow
        label={t("Dots per inch")}
        value={dpi ?? DEFAULT_PRINT_DPI}
        options={DPI_OPTIONS}
        onChangeEnd={(next) => void save(id, { dpi: next })}
      />
      {/* These settings stay open for the next person, who must not save what somebody else has half typed. */}
      <Fragment key={personId}>
        <EditTextRow label={t("IP Address")} value={ipAddress} onChangeEnd={changeAddress} />
        <EditTextRow label={t("Port")} value={configuration.port || DEFAULT_PORT} onChangeEnd={changePort} />
      </Fragment>
      <InfoRow label={t("Serial Number")} value={printer.serial} />
      <InfoRow label={t("Firmware")} value={printer.firmware} />
      <Divider />
      {names.map((name) => (
        <InfoRow key={name} label={name} value={details[name] as string} />
      ))}
      {isLoading && <Loader />}
      {isMissing && (
        <View style={styles.failure}>
          <Text>{t("Failed to load printer details.")}</Text>
          <Button asLink icon="refresh" onPress={read}>
            {t("Retry")}
          </Button>
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  rows: { width: "100%", maxWidth: 480 },
  failure: { alignItems: "center", padding: 16 },
});
