import { useState } from "react";
import { Button, focusAtOnce, TextInput } from "../../../components";
import { Modal } from "../../../components/Modal";
import { t } from "../../../core/translator";

interface Props {
  readonly cancel: () => void;
  readonly complete: (key: string) => void;
}

export const AddFeatureToggleModal = ({ cancel, complete }: Props) => {
  const [key, setKey] = useState("");
  return (
    <Modal visible onDismiss={cancel}>
      <Modal.Header title="Add feature toggle" onClosePress={cancel} />
      <Modal.Content>
        <TextInput
          ref={focusAtOnce}
          label="Key"
          value={key}
          onChangeText={setKey}
          autoCapitalize="characters"
          autoCorrect={false}
          onSubmitEditing={() => complete(key)}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button onPress={() => complete(key)}>{t("Submit")}</Button>
      </Modal.Footer>
    </Modal>
  );
};
