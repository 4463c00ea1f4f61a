import { StyleSheet, View } from "react-native";
import { IconButton, Text, usePromisePortal } from "../../../components";
import { confirm } from "../../../components/confirm";
import { QueryState, useSave } from "../../../graphql/client";
import { keyValue } from "../../../platform/keyValue";
import { type Column, DataTable } from "../../components/DataTable";
import { useRead } from "../../components/useRead";
import { hideSecrets } from "./hideSecrets";
import { type StorageEntry, StorageEntryDrawer } from "./StorageEntryDrawer";

/** Shortens values, which can be long and personal. A press shows a whole one. */
const SHOWN_LENGTH = 60;

const readEntries = async (): Promise<readonly StorageEntry[]> => {
  const keys = (await keyValue.allKeys()).toSorted();
  const values = await Promise.all(keys.map((key) => keyValue.get(key)));
  return keys.map((key, at) => ({ key, value: values[at] ?? "" }));
};

const cut = (text: string): string => (text.length > SHOWN_LENGTH ? `${text.slice(0, SHOWN_LENGTH)}…` : text);

/** Values that the device stores outside of its database. */
const AsyncStorageTools = () => {
  const { showPortalAsync } = usePromisePortal();
  const query = useRead(readEntries);
  const open = async (entry: StorageEntry) => {
    const { cancelled } = await showPortalAsync(StorageEntryDrawer, { entry });
    if (!cancelled) query.retry();
  };
  const { save: remove } = useSave(
    async (_, key: string) => {
      await keyValue.remove(key);
      query.retry();
    },
    { event: "STORAGE_ENTRY_NOT_DELETED", text: "The entry could not be deleted.", isTap: true },
  );
  const askToRemove = async (key: string) => {
    const isMeant = await confirm({
      title: `Delete ${key}?`,
      text: "The application behaves as if it had never kept it. What somebody has entered and not saved yet may be lost.",
      confirmText: "Delete",
    });
    if (isMeant) await remove(key);
  };
  const columns: readonly Column<StorageEntry>[] = [
    { title: "Key", getCell: ({ key }) => key },
    {
      title: "Value",
      getCell: ({ key, value }) => <Text variant="body2">{cut(hideSecrets(key, value))}</Text>,
    },
    {
      title: "Actions",
      isNumeric: true,
      getCell: (entry) => (
        <View style={styles.actions}>
          <IconButton
            iconName="eye-outline"
            accessibilityLabel={`Show ${entry.key}`}
            onPress={() => void open(entry)}
          />
          <IconButton
            iconName="delete"
            accessibilityLabel={`Delete ${entry.key}`}
            onPress={() => void askToRemove(entry.key)}
          />
        </View>
      ),
    },
  ];
  return (
    <QueryState
      query={query}
      data={query.data}
      failed="The storage could not be read."
      empty="The storage is empty."
    >
      {(rows) => <DataTable columns={columns} rows={rows} getKey={({ key }) => key} />}
    </QueryState>
  );
};

export default AsyncStorageTools;

const styles = StyleSheet.create({
  actions: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end" },
});
