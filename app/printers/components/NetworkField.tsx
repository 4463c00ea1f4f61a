import { useRef } from "react";
import { Text, TextInput } from "../../components";
import { t } from "../../core/translator";
import { useCheckPermission } from "../../device/geofence/useCheckPermission";
import { device } from "../../platform/device";

/** What some systems give in place of the network's name, which they don't tell. */
const NO_NAMES: readonly string[] = ["Wi-Fi", "error"];

interface Props {
  readonly value: string;
  readonly onChange: (name: string) => void;
  readonly error?: string | null;
}

/** The field for the Wi-Fi network that a printer is to join. */
export const NetworkField = ({ value, onChange, error }: Props) => {
  const isHidden = useCheckPermission("LOCATION") === "denied" && device.info.platform === "ios";
  /** The last letters of a text that is one of `NO_NAMES`. With more behind them it becomes a name. */
  const heldBack = useRef("");
  const type = (text: string) => {
    const added = text.startsWith(value) ? text.slice(value.length) : "";
    const isName = !NO_NAMES.includes(text);
    if (isName) onChange(added ? value + heldBack.current + added : text);
    heldBack.current = isName ? "" : added;
  };
  return (
    <>
      {isHidden && (
        <Text>
          {t(
            "Unable to retrieve the network name. Grant Kevra the Location When In Use permission or enter the network name manually.",
          )}
        </Text>
      )}
      <TextInput
        label={t("Network")}
        value={value}
        onChangeText={type}
        autoCapitalize="none"
        autoCorrect={false}
        error={error}
      />
    </>
  );
};
