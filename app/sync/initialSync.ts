import { call, type SagaGenerator } from "typed-redux-saga";
import { AppMon } from "../core/application/appMon";
import { handleDeviceDeleted } from "../credentials/deviceDeleted";
import type { Connection } from "../database";
import { download } from "./engine/firstDownload";
import { DeviceDeletedError } from "./engine/refusals";

const forever = () => new Promise<never>(() => {});

/**
 * Downloads the location's data, or the given tables again, and records the migrations that need them. An interrupted
 * download goes on the next time.
 */
export function* initialSync(
  connection: Connection,
  tables: readonly string[],
  migrations: readonly string[],
): SagaGenerator<void> {
  const stop = new AbortController();
  try {
    yield* call(download, connection, { tables, migrations, signal: stop.signal });
    AppMon.setDelayFromAppStart("setupInitialSyncDelay");
  } catch (error) {
    if (!(error instanceof DeviceDeletedError)) throw error;
    yield* call(handleDeviceDeleted);
    // Never returns: the location is gone, so the start can't go on. The person connects the device anew.
    yield* call(forever);
  } finally {
    stop.abort();
  }
}
