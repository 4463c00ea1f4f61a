import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";

/**
 * Connects the device to a developer's console, if one is set up, which is rare. It may never answer, so nothing waits
 * for it.
 */
export const connectRemoteConsole = async (): Promise<void> => {
  if ((await keyValue.get(STORAGE_KEY.REMOTE_CONSOLE_CONFIG)) === null) return;
  const { readRemoteConsoleConfig } = await import("../../core/logging/remoteConsoleConfig");
  const config = await readRemoteConsoleConfig();
  if (!config?.connectOnStartup) return;
  const { RemoteConsoleManager } = await import("../../core/logging/RemoteConsoleManager");
  if (await RemoteConsoleManager.init(config.host, config.port, config.token))
    RemoteConsoleManager.logNew({ args: ["Remote console initialized"] });
};
