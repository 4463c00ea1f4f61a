/*
 * Lists the device manager's tasks from the store in a drawer. The list subscribes to the store,
 * so tasks that come or go while it is open are followed, and Clear dispatches the action that
 * empties the queue. A task gives one row with its type, and a SEND task also shows its messages.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, EmptyState, type PopupProps, Text } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { describeMessages } from "../../../peripherals/deviceManager/messages";
import type { DeviceManagerTask } from "../../../peripherals/deviceManager/tasks";
import { clearTasks } from "../../../peripherals/state/deviceManager";
import { allTasks } from "../../../peripherals/state/devices";

/** The queue of the device manager, with waiting searches and messages. */
export const DeviceManagerTaskQueueDrawer = ({ open, cancel, requestClose }: PopupProps) => {
  const dispatch = useDispatch();
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title="Task Queue"
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={() => dispatch(clearTasks())}>
            Clear
          </Button>
        }
      />
      <Divider />
      <FlatList
        data={useSelector(allTasks)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <DeviceManagerTaskRow task={item} />}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<EmptyState header="No tasks" caption="Nothing waits for a device." />}
      />
    </Drawer>
  );
};

/**
 * Checking for SEND narrows the union, so that data.messages can be read. The messages are
 * described one at a time to get a line each: "~HS" and then a secret message give "~HS" above
 * "(secret)".
 */
const DeviceManagerTaskRow = ({ task }: { readonly task: DeviceManagerTask }) => (
  <View style={styles.row}>
    <Text variant="body1">{task.type}</Text>
    {task.type === "SEND" && (
      <Text variant="caption">
        {task.data.messages.map((message) => describeMessages([message])).join("\n")}
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({ row: { paddingHorizontal: 16, paddingVertical: 8 } });
