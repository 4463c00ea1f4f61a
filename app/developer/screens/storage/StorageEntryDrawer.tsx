import { useState } from "react";
import { StyleSheet } from "react-native";
import { type PopupProps, Text, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useUnsaved } from "../../../components/useUnsaved";
import { useSave } from "../../../graphql/client";
import { keyValue } from "../../../platform/keyValue";
import { useEndsWithPerson } from "../../components/useEndsWithPerson";
import { hideSecrets } from "./hideSecrets";

export interface StorageEntry {
  readonly key: string;
  readonly value: string;
}

interface Props extends PopupProps {
  readonly entry: StorageEntry;
}

const CHANGED = "The application has changed this value meanwhile. Open it again.";

/** Shows a whole value and lets people change it. One with secrets is shown without them, and can't be changed. */
export const StorageEntryDrawer = ({
  entry: { key, value },
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const shown = hideSecrets(key, value);
  const hasSecrets = shown !== value;
  const [text, setText] = useState(shown);
  const isChanged = text !== shown;
  // A sign-out would lose it too.
  useUnsaved(isChanged, (mayDrop) => mayDrop({ signOut: undefined }));
  useEndsWithPerson(cancel);
  const { save, isSaving } = useSave(
    async () => {
      // The application may have written a new value meanwhile, such as somebody's answers, which must not be lost.
      if ((await keyValue.get(key)) !== value) throw new Error(CHANGED);
      await keyValue.set(key, text);
      complete();
    },
    {
      event: "STORAGE_ENTRY_NOT_SAVED",
      text: ({ message }) => (message === CHANGED ? CHANGED : "The value could not be saved."),
    },
  );
  return (
    <Drawer visible={open} onClose={cancel} width={560}>
      <Drawer.Header title={key} onClose={requestClose} />
      <Drawer.Content>
        {hasSecrets ? (
          <Text selectable>{shown}</Text>
        ) : (
          <TextInput
            label="Value"
            multiline
            autoCapitalize="none"
            autoCorrect={false}
            value={text}
            onChangeText={setText}
            style={styles.field}
          />
        )}
      </Drawer.Content>
      {isChanged && (
        <Drawer.FooterButton color="green" text="Save" disabled={isSaving} onPress={() => void save()} />
      )}
    </Drawer>
  );
};

const styles = StyleSheet.create({
  field: { minHeight: 320 },
});
