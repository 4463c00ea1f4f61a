/*
 * Shows the stored record of one device as indented JSON and can empty its list of connections.
 * The drawer gets just an id and selects the record itself, so a change in the store redraws the
 * text while the drawer is open. If the record is missing, the title falls back to the id, the
 * menu is left out and a sentence takes the place of the JSON.
 */
import { useDispatch, useSelector } from "react-redux";
import { Divider } from "../../../components/Divider";
import { Drawer } from "../../../components/Drawer";
import { MenuButton } from "../../../components/Menu";
import type { PopupProps } from "../../../components/portal/host";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { Text } from "../../../components/Text";
import type { State } from "../../../core/store/state";
import { updateDevice } from "../../../peripherals/state/deviceManager";
import { deviceById } from "../../../peripherals/state/devices";

interface Props extends PopupProps {
  readonly deviceId: string;
}

/** The device's present state in the device manager. */
export const DeviceStateDrawer = ({ open, cancel, requestClose, deviceId }: Props) => {
  const dispatch = useDispatch();
  const device = useSelector((state: State) => deviceById(state, deviceId));
  // Changes the record in the store; nothing in here talks to the device itself. The row in the
  // list follows, since it calls a device connected when this list isn't empty.
  const clearConnections = () => {
    dispatch(updateDevice(deviceId, { connected: [] }));
    SnackbarManager.show("Cleared connection state for device", { duration: SnackbarManager.SHORT });
  };
  // JSON.stringify leaves out fields whose value is undefined, so a field that is absent from the
  // text may still exist on the record.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={device?.name ?? deviceId}
        onClose={requestClose}
        rightItem={
          device && (
            <MenuButton options={[{ text: "Test Clear Connected State", onPress: clearConnections }]} />
          )
        }
      />
      <Divider />
      <Drawer.Content>
        {device ? (
          <Text variant="caption">{JSON.stringify(device, null, 4)}</Text>
        ) : (
          <Text>The device manager no longer knows this device.</Text>
        )}
      </Drawer.Content>
    </Drawer>
  );
};
