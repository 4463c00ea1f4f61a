import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components/Button";
import { DialogBox } from "../../../components/DialogBox";
import type { State } from "../../../core/store/state";
import { deviceTypes } from "../../../peripherals/deviceTypes/deviceTypes";
import type { DeviceTypeKey } from "../../../peripherals/deviceTypes/names";
import type { InterfaceKey } from "../../../peripherals/interfaceTypes";
import { deviceById } from "../../../peripherals/state/devices";
import { getRoutineArguments } from "../../routines/routineArguments";
import { connectDevice } from "../../state/devices";
import type { DeviceRowData } from "./deviceRows";

interface Props {
  /** The dialog is open while there is one. */
  readonly device: DeviceRowData | undefined;
  readonly interfaces: readonly InterfaceKey[];
  readonly onClose: () => void;
}

/** All that a device can be asked for. What comes of it is told when it is there. */
export const DeviceModalContainer = ({ device, interfaces, onClose }: Props) => {
  const dispatch = useDispatch();
  const record = useSelector((state: State) => device && deviceById(state, device.id));
  const run = (type: DeviceTypeKey, name: string) => {
    const args = record ? getRoutineArguments(name, record, interfaces) : [interfaces];
    if (device) dispatch(connectDevice(device.id, type, name, args));
    onClose();
  };
  return (
    <DialogBox open={device !== undefined} close={onClose} title={device?.name ?? device?.id} size="medium">
      <DialogBox.Content>
        {device?.types.map((type) => (
          <View key={type} style={styles.row}>
            {Object.keys(deviceTypes[type]?.saga ?? {}).map((name) => (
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
