import { KeyPad, KeyRow } from "../../../components/KeyPad";
import { t } from "../../../core/translator";
import { DELETE_KEY } from "../../login/pin";
import { Key } from "./Key";

interface Props {
  readonly disabled: boolean;
  /** A digit or `DELETE_KEY`. */
  readonly onPress: (key: string) => void;
  readonly onCancel: () => void;
}

const ROWS = ["123", "456", "789"];

export const PinPad = ({ disabled, onPress, onCancel }: Props) => {
  const digit = (key: string) => (
    <Key key={key} label={key} disabled={disabled} onPress={() => onPress(key)} />
  );
  return (
    <KeyPad>
      {ROWS.map((row) => (
        <KeyRow key={row}>{Array.from(row, digit)}</KeyRow>
      ))}
      <KeyRow>
        <Key secondary label={t("Cancel")} icon="close-circle-outline" onPress={onCancel} />
        {digit("0")}
        <Key
          secondary
          label={t("Delete")}
          icon="backspace-outline"
          disabled={disabled}
          onPress={() => onPress(DELETE_KEY)}
        />
      </KeyRow>
    </KeyPad>
  );
};
