/*
 * Offers two connection types in a bottom sheet and starts the flow that fits the choice. Gateways
 * have a flow for each type, whereas for sensors both buttons start `setupSensor`. The parent
 * decides whether the sheet is open: a choice ends it through `complete`, and closing it without
 * one goes through `cancel`.
 */
import { StyleSheet, View } from "react-native";
import { Button, type PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { t } from "../../../core/translator";

interface Props extends PopupProps {
  readonly setupType: "SENSOR_DEVICE" | "GATEWAY";
  readonly setupSensor: () => void;
  readonly toAddBluetoothGateway: () => void;
  readonly toAddLoraGateway: () => void;
}

/** Asks whether the new sensor or gateway uses Bluetooth or LoRaWAN. */
export const SensorsOptionSheet = ({
  setupType,
  setupSensor,
  toAddBluetoothGateway,
  toAddLoraGateway,
  open,
  cancel,
  complete,
}: Props) => {
  const isGateway = setupType === "GATEWAY";
  // Makes a press handler and doesn't run `start` yet. On a press the sheet is completed first, so
  // it has been told to go before the next flow opens anything.
  const startWith = (start: () => void) => () => {
    complete();
    start();
  };
  return (
    <BottomSheet
      visible={open}
      onClose={cancel}
      renderHeader={() => (
        <BottomSheet.Header
          centerTitle
          borderless
          title={isGateway ? t("Gateway connection type") : t("Sensor connection type")}
        />
      )}
      renderContent={() => (
        <View style={styles.row}>
          <Button
            outlined
            onPress={startWith(isGateway ? toAddBluetoothGateway : setupSensor)}
            style={styles.button}
          >
            {t("Bluetooth")}
          </Button>
          <Button
            outlined
            onPress={startWith(isGateway ? toAddLoraGateway : setupSensor)}
            style={styles.button}
          >
            {t("Lorawan")}
          </Button>
        </View>
      )}
    />
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", gap: 16 },
  button: { flex: 1 },
});
