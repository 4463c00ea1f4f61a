/*
 * Collects a network name and a password for a printer and dispatches them as its Wi-Fi
 * configuration. The name starts as that of the network this device is in, until somebody types
 * another one. Sending and closing are separate steps: `connect` dispatches, notes that it did and
 * requests the closing, and onClose then completes with the name or cancels.
 */
import { useRef, useState } from "react";
import { useDispatch } from "react-redux";
import { PasswordInput } from "../../../auth/components/setup/PasswordInput";
import { useForgetAtPersonChange } from "../../../auth/useForgetAtPersonChange";
import { type PopupProps, Text } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { configWifi } from "../../../peripherals/state/printerSetup";
import { getNetworkProblem } from "../../networkNames";
import { useWifiName } from "../../useWifiName";
import { NetworkField } from "../NetworkField";

interface Props extends PopupProps<{ readonly ssid: string }> {
  /** The printer's device id. */
  readonly deviceId: string;
}

/** Asks for the network that a printer is to join, and suggests that of this device. */
export const PrinterWifiConfig = ({ deviceId, open, requestClose, cancel, complete }: Props) => {
  // A set-up takes minutes, and would go on without Wi-Fi if this closed with somebody's session.
  useIsForAll();
  const dispatch = useDispatch();
  const ownNetwork = useWifiName();
  // Null means that nothing was typed, which differs from an empty text. Whoever clears the field
  // gets "" and not the suggestion again, and the suggestion can still arrive later as long as
  // this is null.
  const [typed, setTyped] = useState<string | null>(null);
  const ssid = typed ?? ownNetwork ?? "";
  const problem = getNetworkProblem(ssid);
  const [password, setPassword] = useState("");
  useForgetAtPersonChange(() => setPassword(""));
  // The suggested name alone doesn't count as unsaved; typing a name or a password does.
  useUnsaved(typed !== null || password !== "");
  // A ref can be read at once by onClose, whichever render that belongs to.
  const isSent = useRef(false);
  const connect = () => {
    // The outcome isn't awaited here. Completing tells the caller which network was sent, not that
    // the printer has joined it.
    dispatch(configWifi(deviceId, { ssid, password }));
    isSent.current = true;
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isSent.current ? complete({ ssid }) : cancel())}>
      <Drawer.Header title={t("Wi-Fi connection")} onClose={requestClose} />
      <Drawer.Content>
        <NetworkField value={ssid} onChange={setTyped} error={problem} />
        <PasswordInput value={password} onChangeText={setPassword} />
        <Text variant="body2">{t("Wi-Fi connections are the most reliable for label printing.")}</Text>
      </Drawer.Content>
      <Drawer.Footer>
        <Drawer.FooterButton
          text={t("Connect")}
          disabled={ssid === "" || problem !== null}
          onPress={connect}
        />
      </Drawer.Footer>
    </Drawer>
  );
};
