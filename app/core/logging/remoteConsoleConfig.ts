import { createQueue } from "../../platform/createQueue";
import { keyValue } from "../../platform/keyValue";
import { secureStore } from "../../platform/secureStore";
import { attempt } from "../async/attempt";
import { STORAGE_KEY } from "../storageKeys";

export interface RemoteConsoleConfig {
  readonly host: string;
  readonly port: number | string;
  readonly connectOnStartup: boolean;
  readonly token: string;
}

/** Not that of the credentials: each entry there is taken for a location. */
export const REMOTE_CONSOLE_SERVICE = {
  keychainService: "KevraRemoteConsole",
  sharedPreferencesName: "KevraRemoteConsole",
};
const TOKEN = "token";

const inTurn = createQueue();

const write = async ({ token, ...others }: RemoteConsoleConfig): Promise<void> => {
  if (token) await secureStore.set(TOKEN, token, REMOTE_CONSOLE_SERVICE);
  else await secureStore.remove(TOKEN, REMOTE_CONSOLE_SERVICE);
  await keyValue.set(STORAGE_KEY.REMOTE_CONSOLE_CONFIG, JSON.stringify(others));
};

const parse = (text: string): Partial<RemoteConsoleConfig> | null => {
  try {
    return JSON.parse(text) as Partial<RemoteConsoleConfig> | null;
  } catch {
    return null;
  }
};

/** Null where nobody has set one up, or what is stored is none. */
export const readRemoteConsoleConfig = (): Promise<RemoteConsoleConfig | null> =>
  inTurn(async () => {
    const stored = parse((await keyValue.get(STORAGE_KEY.REMOTE_CONSOLE_CONFIG)) ?? "null");
    if (!stored) return null;
    const { host, port, connectOnStartup, token } = stored;
    const config = { host: host ?? "", port: port ?? "", connectOnStartup: connectOnStartup === true };
    if (!token) return { ...config, token: (await secureStore.get(TOKEN, REMOTE_CONSOLE_SERVICE)) ?? "" };
    // Older versions kept it in the record, where everybody can read it.
    await attempt("REMOTE_CONSOLE_TOKEN_NOT_MOVED", () => write({ ...config, token }));
    return { ...config, token };
  });

export const saveRemoteConsoleConfig = (config: RemoteConsoleConfig): Promise<void> =>
  inTurn(() => write(config));

export const forgetRemoteConsole = (): Promise<void> =>
  inTurn(async () => {
    await keyValue.remove(STORAGE_KEY.REMOTE_CONSOLE_CONFIG);
    await secureStore.remove(TOKEN, REMOTE_CONSOLE_SERVICE);
  });
