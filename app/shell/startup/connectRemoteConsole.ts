import { readRemoteConsoleConfig } from "../../core/logging/remoteConsoleConfig";
import { RemoteConsoleManager } from "../../core/logging/RemoteConsoleManager";

/** Ends when the console answers, which may be never: nobody waits for it. */
export const connectRemoteConsole = async (): Promise<void> => {
  const config = await readRemoteConsoleConfig();
  if (!config?.connectOnStartup) return;
  if (await RemoteConsoleManager.init(config.host, config.port, config.token))
    RemoteConsoleManager.logNew({ args: ["Remote console initialized"] });
};
