import { useEffect, useState } from "react";
import { Button, Loader, Text, TextInput } from "../../../components";
import { SwitchRow } from "../../../components/settingsRows";
import { useCurrent } from "../../../components/useCurrent";
import { onError } from "../../../core/logging";
import {
  readRemoteConsoleConfig,
  type RemoteConsoleConfig,
  saveRemoteConsoleConfig,
} from "../../../core/logging/remoteConsoleConfig";
import { RemoteConsoleManager } from "../../../core/logging/RemoteConsoleManager";
import { useSave } from "../../../graphql/client";
import { ToolPage, ToolSection } from "../../components/ToolPage";

const NO_CONSOLE: RemoteConsoleConfig = { host: "", port: "", connectOnStartup: false, token: "" };

const RemoteConsoleSettings = () => {
  const [config, setConfig] = useState<RemoteConsoleConfig>();
  useEffect(() => {
    readRemoteConsoleConfig().then(
      (stored) => setConfig(stored ?? NO_CONSOLE),
      (error: unknown) => {
        onError("REMOTE_CONSOLE_CONFIG_NOT_READ", error);
        setConfig(NO_CONSOLE);
      },
    );
  }, []);
  return config ? <Settings stored={config} /> : <Loader delay={300} />;
};

const isPort = (text: string): boolean => /^\d{1,5}$/.test(text) && Number(text) > 0 && Number(text) < 65_536;

const describe = (): string => {
  const { host, port, isConnected } = RemoteConsoleManager.getConnectionInfo();
  return isConnected ? `Connected to ${host}:${port}` : "Not connected";
};

const Settings = ({ stored }: { readonly stored: RemoteConsoleConfig }) => {
  const [config, setConfig] = useState({ ...stored, port: String(stored.port) });
  const [isChecked, setIsChecked] = useState(false);
  const [isConnecting, setIsConnecting] = useState(false);
  const state = useCurrent(describe, 1000);
  const { save } = useSave((_commit, next: RemoteConsoleConfig) => saveRemoteConsoleConfig(next), {
    isTap: true,
    event: "REMOTE_CONSOLE_CONFIG_NOT_SAVED",
    text: "The console could not be saved.",
  });
  const host = config.host.trim().replace(/\/+$/, "");
  const port = config.port.trim();
  const isComplete = host !== "" && isPort(port);
  const change = (values: Partial<typeof config>) => setConfig({ ...config, ...values });
  const connect = async () => {
    setIsChecked(true);
    if (!isComplete) return;
    await save({ ...config, host, port });
    setIsConnecting(true);
    // Until it answers, or somebody presses "Disconnect".
    await RemoteConsoleManager.init(host, port, config.token);
    setIsConnecting(false);
  };
  const setConnectOnStartup = (connectOnStartup: boolean) => {
    change({ connectOnStartup });
    void save({ ...config, host, port, connectOnStartup });
  };
  return (
    <ToolPage>
      <ToolSection>
        <Text>
          A console server of yours shows what this device tells: the start of the application, and each step
          of a printer's status check.
        </Text>
        <TextInput
          label="Host"
          placeholder="http://192.168.1.20"
          value={config.host}
          error={isChecked && host === "" ? "Type the address of the console." : null}
          autoCapitalize="none"
          autoCorrect={false}
          inputMode="url"
          onChangeText={(text) => change({ host: text })}
        />
        <TextInput
          label="Port"
          placeholder="3000"
          value={config.port}
          error={isChecked && !isPort(port) ? "Type a number up to 65535." : null}
          inputMode="numeric"
          onChangeText={(text) => change({ port: text })}
        />
        <TextInput
          label="Token, if the console wants one"
          value={config.token}
          secureTextEntry
          autoComplete="off"
          onChangeText={(token) => change({ token })}
        />
        <Text role="status" variant="subtitle2">
          {state}
        </Text>
        <Button loading={isConnecting} disabled={isConnecting} onPress={() => void connect()}>
          Connect
        </Button>
        <Button outlined onPress={RemoteConsoleManager.disconnect}>
          Disconnect
        </Button>
      </ToolSection>
      <SwitchRow
        name="connectOnStartup"
        title="Connect at every start"
        value={config.connectOnStartup}
        isDisabled={!isComplete}
        disabledMessage="Type the host and the port first."
        onSwitchChange={(_name, isOn) => setConnectOnStartup(isOn)}
      />
    </ToolPage>
  );
};

export default RemoteConsoleSettings;
