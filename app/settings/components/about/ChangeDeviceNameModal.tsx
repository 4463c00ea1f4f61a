/*
 * Edits a copy of the device's name in a full-size dialog. The Save button and the keyboard's
 * submit key both complete with that copy; closing cancels. Nothing is stored here, so the caller
 * must save the result and deal with an empty or unchanged name.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, focusAtOnce, type PopupProps, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";

interface Props extends PopupProps<string> {
  readonly deviceName: string;
}

/** Completes with the name as it was typed, spaces included. */
export const ChangeDeviceNameModal = ({ deviceName, complete, cancel }: Props) => {
  const [name, setName] = useState(deviceName);
  // Compares with the given name instead of noting that something was typed, so typing the old
  // name again counts as no change.
  useUnsaved(name !== deviceName);
  const label = t("Device Name");
  return (
    <DialogBox size="full" accessibilityLabel={label} close={cancel}>
      <DialogBox.Header
        leftButtonItems={[<DialogBox.CloseButton key="close" close={cancel} />]}
        rightButtonItems={[
          <Button key="save" asLink onPress={() => complete(name)}>
            {t("Save")}
          </Button>,
        ]}
      />
      <View style={styles.page}>
        <TextInput
          ref={focusAtOnce}
          label={label}
          value={name}
          onChangeText={setName}
          onSubmitEditing={() => complete(name)}
          autoComplete="off"
          autoCorrect={false}
        />
      </View>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  page: { width: "100%", maxWidth: 512, alignSelf: "center", padding: 16 },
});
