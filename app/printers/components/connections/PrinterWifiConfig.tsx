import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useDispatch } from "react-redux";
import { PasswordInput } from "../../../auth/components/setup/PasswordInput";
import { type PopupProps, Text, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { t } from "../../../core/translator";
import { configWifi } from "../../../peripherals/state/printerSetup";
import { network } from "../../../platform/network";

interface Props extends PopupProps<{ readonly ssid: string }> {
  /** The printer's. */
  readonly deviceId: string;
}

/** Which network a printer is to join: mostly that of this device. */
export const PrinterWifiConfig = ({ deviceId, open, requestClose, cancel, complete }: Props) => {
  const dispatch = useDispatch();
  const [ssid, setSsid] = useState("");
  const [password, setPassword] = useState("");
  const isSent = useRef(false);
  const fillIn = useEffectEvent((name: string | null) => {
    if (name && ssid === "") setSsid(name);
  });
  useEffect(() => void network.wifiName().then(fillIn, () => undefined), []);
  const connect = () => {
    dispatch(configWifi(deviceId, { ssid, password }));
    isSent.current = true;
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isSent.current ? complete({ ssid }) : cancel())}>
      <Drawer.Header title={t("Wi-Fi connection")} onClose={requestClose} />
      <Drawer.Content>
        <TextInput
          label={t("Network")}
          value={ssid}
          onChangeText={setSsid}
          autoCapitalize="none"
          autoCorrect={false}
        />
        <PasswordInput value={password} onChangeText={setPassword} autoComplete="off" />
        <Text variant="body2">{t("Wi-Fi connections are the most reliable for label printing.")}</Text>
      </Drawer.Content>
      <Drawer.Footer>
        <Drawer.FooterButton text={t("Connect")} disabled={ssid === ""} onPress={connect} />
      </Drawer.Footer>
    </Drawer>
  );
};
