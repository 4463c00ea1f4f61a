/*
 * Offers the routines of one device as buttons and starts the one that is pressed. The row passed
 * in supplies the id, the name and the types, and the types lead to the routine names. A press
 * gathers the arguments from the device's current record in the store, dispatches connectDevice
 * and closes the dialog.
 */
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components/Button";
import { DialogBox } from "../../../components/DialogBox";
import { Text } from "../../../components/Text";
import type { State } from "../../../core/store/state";
import { deviceTypes } from "../../../peripherals/deviceTypes/deviceTypes";
import type { DeviceTypeKey } from "../../../peripherals/deviceTypes/names";
import type { InterfaceKey } from "../../../peripherals/interfaceTypes";
import { deviceById } from "../../../peripherals/state/devices";
import { getRoutineArguments } from "../../routines/routineArguments";
import { connectDevice } from "../../state/devices";
import type { DeviceRowData } from "./deviceRows";

interface Props {
  readonly device: DeviceRowData;
  readonly interfaces: readonly InterfaceKey[];
  readonly onClose: () => void;
}

/** Lists the routines of a device. Their results are shown when they have ended. */
export const DeviceModalContainer = ({ device, interfaces, onClose }: Props) => {
  const dispatch = useDispatch();
  // Read again by id, because the row has only a few fields and dates from the press. It can be
  // undefined when the store no longer has the device.
  const record = useSelector((state: State) => deviceById(state, device.id));
  const run = (type: DeviceTypeKey, name: string) => {
    // The value is a list of arguments. Without a record the routine gets a single argument, the
    // list of interfaces, hence the brackets around it.
    const args = record ? getRoutineArguments(name, record, interfaces) : [interfaces];
    dispatch(connectDevice(device.id, type, name, args));
    // Follows the dispatch at once, without waiting for the routine to end.
    onClose();
  };
  // A type without a definition or without a saga gives no names instead of an error. A device
  // without types gives no rows at all, and every() is true for an empty list, so the sentence
  // below appears in that case too.
  const rows = device.types.map((type) => ({ type, names: Object.keys(deviceTypes[type]?.saga ?? {}) }));
  return (
    <DialogBox close={onClose} title={device.name ?? device.id} size="medium">
      <DialogBox.Content>
        {rows.every(({ names }) => names.length === 0) && (
          <Text>There is nothing to ask this device for.</Text>
        )}
        {rows.map(({ type, names }) => (
          <View key={type} style={styles.row}>
            {names.map((name) => (
              <Button key={name} outlined onPress={() => run(type, name)}>
                {name}
              </Button>
            ))}
          </View>
        ))}
      </DialogBox.Content>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: 8 },
});
