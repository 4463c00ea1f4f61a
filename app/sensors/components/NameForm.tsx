import { focusAtOnce, TextInput } from "../../components";
import { t } from "../../core/translator";
import { isValidName } from "../devices";
import { CancelSaveButtons } from "./CancelSaveButtons";

interface Props {
  readonly name: string;
  readonly onChange: (name: string) => void;
  readonly onSave: () => void;
  readonly onCancel: () => void;
}

/** The form for the name of a sensor or gateway. */
export const NameForm = ({ name, onChange, onSave, onCancel }: Props) => (
  <>
    <TextInput
      ref={focusAtOnce}
      label={t("Display Name")}
      value={name}
      onChangeText={onChange}
      onSubmitEditing={() => isValidName(name) && onSave()}
    />
    <CancelSaveButtons onCancel={onCancel} onSave={onSave} isValid={isValidName(name)} />
  </>
);
