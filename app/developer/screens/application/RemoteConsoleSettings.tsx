/*
 * Edits where the remote console is found and connects to it. The stored settings are read first,
 * and the form is drawn only once they are there, as it copies them into its own state. From then
 * on "typed" holds the fields as they stand, "config" is their tidied form that is checked, saved
 * and connected with, and "saved" is what the last successful save wrote.
 */
import { useState } from "react";
import { Button, Text, TextInput } from "../../../components";
import { SwitchRow } from "../../../components/settingsRows";
import { useCurrent } from "../../../components/useCurrent";
import { useUnsaved } from "../../../components/useUnsaved";
import {
  readRemoteConsoleConfig,
  type RemoteConsoleConfig,
  saveRemoteConsoleConfig,
} from "../../../core/logging/remoteConsoleConfig";
import { RemoteConsoleManager } from "../../../core/logging/RemoteConsoleManager";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { QueryState, useSave } from "../../../graphql/client";
import { ToolPage, ToolSection } from "../../components/ToolPage";
import { useRead } from "../../components/useRead";

/**
 * Stands in when nothing has been stored yet, so the form starts with empty fields.
 */
const NO_CONSOLE: RemoteConsoleConfig = { host: "", port: "", connectOnStartup: false, token: "" };

const RemoteConsoleSettings = () => {
  const query = useRead(async () => (await readRemoteConsoleConfig()) ?? NO_CONSOLE);
  return (
    <QueryState query={query} data={query.data} failed="The console's settings could not be read.">
      {(stored) => <Settings stored={stored} />}
    </QueryState>
  );
};

/** Without a port, which has a field of its own. */
const isHost = (text: string): boolean => /^(https?:\/\/)?(\[[\da-f:]+\]|[^\s/:]+)$/i.test(text);
/**
 * Allows 1 to 65535. "0" and "65536" fail by their value, "80a" and an empty text by their form.
 */
const isPort = (text: string): boolean => /^\d{1,5}$/.test(text) && Number(text) > 0 && Number(text) < 65_536;

/**
 * Reads the manager's present state, which is no React state, so the form has to ask for it
 * repeatedly.
 */
const describe = (): string => {
  const { host, port, isConnected } = RemoteConsoleManager.getConnectionInfo();
  return isConnected ? `Connected to ${host}:${port}` : "Not connected";
};

const Settings = ({ stored }: { readonly stored: RemoteConsoleConfig }) => {
  // The port is made a text, as the field yields texts: the number 3000 and the text "3000" would
  // differ in the comparison below and look like an unsaved change.
  const [saved, setSaved] = useState({ ...stored, port: String(stored.port) });
  const [typed, setTyped] = useState(saved);
  const [isChecked, setIsChecked] = useState(false);
  const [isConnecting, setIsConnecting] = useState(false);
  const state = useCurrent(describe, 1000);
  const config = { ...typed, host: typed.host.trim().replace(/\/+$/, ""), port: typed.port.trim() };
  const { host, port, token, connectOnStartup } = config;
  const isComplete = isHost(host) && isPort(port);
  // Compares the tidied form, so a mere space after the host doesn't count as unsaved.
  useUnsaved(!isDeepEqual(config, saved));
  const { save } = useSave(
    async (_commit, next: typeof config) => {
      await saveRemoteConsoleConfig(next);
      // Comes after the writing, so that a failed save still counts as unsaved.
      setSaved(next);
    },
    { isTap: true, event: "REMOTE_CONSOLE_CONFIG_NOT_SAVED", text: "The console could not be saved." },
  );
  // Builds on the values of the current drawing. A second call before the next drawing would undo
  // the first, so fields that change together belong in one call.
  const change = (values: Partial<typeof typed>) => setTyped({ ...typed, ...values });
  const connect = async () => {
    // Errors stay hidden until the first try to connect, so nobody is corrected while still
    // typing.
    setIsChecked(true);
    if (!isComplete) return;
    setIsConnecting(true);
    // Saved ahead of the connection, so the settings don't depend on whether the console answers.
    await save(config);
    // Waits for the console's answer, or until somebody presses "Disconnect".
    await RemoteConsoleManager.init(host, port, token);
    setIsConnecting(false);
  };
  // Saves at once, together with the host, port and token as they stand. The switch can't be
  // turned on while host or port is wrong, but it can always be turned off.
  const setConnectOnStartup = (isOn: boolean) => {
    change({ connectOnStartup: isOn });
    // The new value is given along once more, since "config" still holds the one from before the
    // change.
    void save({ ...config, connectOnStartup: isOn });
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
          value={typed.host}
          error={isChecked && !isHost(host) ? "Type the address of the console, without its port." : null}
          autoCapitalize="none"
          autoCorrect={false}
          inputMode="url"
          onChangeText={(text) => change({ host: text })}
        />
        <TextInput
          label="Port"
          placeholder="3000"
          value={typed.port}
          error={isChecked && !isPort(port) ? "Type a number up to 65535." : null}
          inputMode="numeric"
          onChangeText={(text) => change({ port: text })}
        />
        <TextInput
          label="Token, if the console wants one"
          value={token}
          secureTextEntry
          autoComplete="one-time-code"
          onChangeText={(text) => change({ token: text })}
        />
        <Text role="status" variant="subtitle2">
          {isConnecting ? "Connecting …" : state}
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
        value={connectOnStartup}
        isDisabled={!isComplete && !connectOnStartup}
        disabledMessage="Type the host and the port first."
        onSwitchChange={(_name, isOn) => setConnectOnStartup(isOn)}
      />
    </ToolPage>
  );
};

export default RemoteConsoleSettings;
