/*
 * Lets the user pick or type a Wi-Fi network for the gateway and set its security and password.
 * Opening the page dispatches a read of the gateway's networks, and the store's stage and networks
 * then drive the list, the hint and the Continue button. The choices live in the wizard's setup
 * and change only through `change`, so they outlast this page. Back empties hub, which makes the
 * wizard disconnect the gateway and reset its state.
 */
import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { PasswordInput } from "../../../auth/components/setup/PasswordInput";
import { Button, TextInput } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { useWifiName } from "../../../printers/useWifiName";
import { type HubNetworks, readHubWifi, selectGatewaySetup } from "../../state/gatewaySetup";
import { DropdownField } from "./DropdownField";
import type { StepProps } from "./setup";

/** Names of the networks that the gateway can join. */
const getNames = (networks: HubNetworks | null): readonly string[] =>
  Object.entries(networks ?? {}).flatMap(([name, { supported }]) => (name && supported ? name : []));

/** Asks for the network that the gateway is to join, and its password. */
export const ChooseNetworkPage = ({ setup, change }: StepProps) => {
  const { hub, isNetworkTyped, isNetworkOpen, password } = setup;
  const dispatch = useDispatch();
  // `void` keeps the result of dispatch from React, which would take a returned value for the
  // effect's cleanup. The read is dispatched again whenever the page is mounted anew, for example
  // on return from a later step.
  useEffect(() => void dispatch(readHubWifi(hub)), [dispatch, hub]);
  const { stage, networks } = useSelector(selectGatewaySetup);
  // Empty while networks is still null. Networks without a name or without support are left out.
  const names = getNames(networks);
  // Suggests the network of this device, where the gateway most likely stands too.
  const wifiName = useWifiName();
  // An empty networkName means that nothing is chosen yet, hence `||` and not `??`.
  const wanted = setup.networkName || (wifiName ?? "");
  // A typed name stands as it is, since it needn't be in the list. Otherwise a name counts only if
  // the gateway lists it: with "Office" wanted and only "Kitchen" found, the result is empty and
  // the hint shows. A suggestion isn't stored in setup by itself, so Continue has to pass
  // networkName on.
  const networkName = isNetworkTyped ? setup.networkName : names.includes(wanted) ? wanted : "";

  // Known networks come first, whatever the stage. Before that, a stage of null means that the
  // connection isn't made yet.
  const hint =
    networks !== null
      ? t("Choose a network")
      : stage === null
        ? t("Connecting to the gateway…")
        : t("Looking for networks…");
  // Serves as label and as value: onChange recognises the choice by this text, then clears the
  // name and shows the text field.
  const another = t("+ Add Network");
  // The dropdown hands back the translated text, so `choice === open` works only with the same
  // strings that were given as options.
  const [open, secured] = [t("None"), t("WPA2 (personal)")];
  const security = isNetworkOpen ? open : secured;
  // A password typed before switching to an open network stays in setup, but isn't required.
  const isComplete = networkName !== "" && (isNetworkOpen || password !== "");
  return (
    <>
      <DialogBox.Content>
        <DropdownField
          label={t("Network")}
          text={isNetworkTyped ? another : networkName || hint}
          isLoading={networks === null}
          options={[...names, another]}
          value={isNetworkTyped ? another : networkName || null}
          onChange={(name) =>
            change(
              name === another
                ? { networkName: "", isNetworkTyped: true }
                : { networkName: name, isNetworkTyped: false },
            )
          }
        />
        {isNetworkTyped && (
          <TextInput
            label={t("Network name")}
            value={networkName}
            onChangeText={(name) => change({ networkName: name })}
            autoCapitalize="none"
            autoCorrect={false}
          />
        )}
        <DropdownField
          label={t("Security")}
          text={security}
          options={[open, secured]}
          value={security}
          onChange={(choice) => change({ isNetworkOpen: choice === open })}
        />
        {!isNetworkOpen && (
          <PasswordInput value={password} onChangeText={(text) => change({ password: text })} />
        )}
      </DialogBox.Content>
      <DialogBox.Footer style={{ justifyContent: "space-between" }}>
        <Button asLink onPress={() => change({ step: "DISCOVER", hub: "" })}>
          {t("Back")}
        </Button>
        <Button
          asLink
          disabled={stage === null || !isComplete}
          onPress={() => change({ step: "CONNECT_NETWORK", networkName })}
        >
          {t("Continue")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};
