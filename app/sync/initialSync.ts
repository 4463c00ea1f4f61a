import { call, type SagaGenerator } from "typed-redux-saga";
import { AppMon } from "../core/application/appMon";
import { handleDeviceDeleted } from "../credentials/deviceDeleted";
import type { Connection } from "../database";
import { download } from "./engine/firstDownload";
import { DeviceDeletedError } from "./engine/refusals";

const forever = () => new Promise<never>(() => {});

/**
 * Brings the location's data onto the device, or the given tables anew, and notes the migrations that asked for them.
 * Cut off, it goes on from there the next time.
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
    // There is no location any more that the start could go on with. The person begins a new one.
    yield* call(forever);
  } finally {
    stop.abort();
  }
}
