/*
 * Starts syncs by hand, in one direction or with a forced failure, and shows the live line and
 * what still waits to be sent. The buttons dispatch to the Redux store and take their spinners
 * from it. The counts come straight from the database instead, and are taken again when one of the
 * tables that go up changes.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, Heading, TextInput } from "../../../components";
import { SplitRow } from "../../../components/settingsRows";
import { attempt } from "../../../core/async/attempt";
import { dbManager, followTables, getDirtyRecordQuery } from "../../../database";
import { tablesGoingUp } from "../../../database/entities";
import { QueryState } from "../../../graphql/client";
import { InfoRow } from "../../../settings/components/about/InfoRow";
import { selectDeviceAuthState, selectLocationId } from "../../../state/auth/deviceAuth";
import { syncInfoSelector, syncManual, updateSyncUpSize } from "../../../state/syncInfo";
import { SyncManager } from "../../../sync/live/SyncManager";
import { ToolPage, ToolSection } from "../../components/ToolPage";
import { useRead } from "../../components/useRead";

const SyncTools = () => (
  <ToolPage>
    <SyncActions />
    <LiveLine />
    <ToolSection>
      <Heading variant="h6">Changes to be sent</Heading>
    </ToolSection>
    <UnsentTables />
  </ToolPage>
);

const SyncActions = () => {
  const dispatch = useDispatch();
  const { syncUpBatchSize, syncingUp, syncingDown } = useSelector(syncInfoSelector);
  const { deviceId } = useSelector(selectDeviceAuthState);
  // The field's text is kept apart from the number in the store, so that it can be empty or
  // unfinished while somebody types.
  const [size, setSize] = useState(String(syncUpBatchSize));
  const changeSize = (text: string) => {
    setSize(text);
    // Lets 1 to 99999 through. An empty text, "0", "007" and "100000" stay in the field, and the
    // store keeps the last good number.
    if (/^[1-9]\d{0,4}$/.test(text)) dispatch(updateSyncUpSize(Number(text)));
  };
  const fail = async () => {
    // Marks a row as changed, since without anything to send nothing could fail.
    await dbManager.runWriteQuery([getDirtyRecordQuery("Device", deviceId ?? "")]);
    // Has to follow the write above, which puts the row in the queue. Fetching is left out, so
    // only the sending is put to the test.
    dispatch(syncManual({ shouldSyncDown: false, forceError: true }));
  };
  return (
    <>
      <SplitRow title="Send what is new here">
        <Button outlined loading={syncingUp} onPress={() => dispatch(syncManual({ shouldSyncDown: false }))}>
          Sync up
        </Button>
      </SplitRow>
      <SplitRow title="Fetch the server's changes">
        <Button outlined loading={syncingDown} onPress={() => dispatch(syncManual({ shouldSyncUp: false }))}>
          Sync down
        </Button>
      </SplitRow>
      <SplitRow
        title="See what a failed sync looks like"
        description="Nothing is lost. The next one goes well."
      >
        <Button outlined onPress={() => void attempt("SYNC_NOT_BROKEN", fail)}>
          Fail
        </Button>
      </SplitRow>
      <SplitRow title="Changes in one request" description="Until the next start.">
        <TextInput label="Number" value={size} inputMode="numeric" onChangeText={changeSize} />
      </SplitRow>
    </>
  );
};

/** The state of the live line, on which single rows travel at once. */
const LiveLine = () => {
  const { liveSyncConnected } = useSelector(syncInfoSelector);
  const locationId = useSelector(selectLocationId) ?? "";
  // Asked anew at each drawing, as the manager is no part of the store. Without a line the button
  // is disabled, and the description says so instead of "Not connected", which would suggest that
  // one could be made.
  const hasLine = SyncManager.checkHasConnection(locationId);
  const state = liveSyncConnected ? "Connected" : "Not connected";
  return (
    <SplitRow title="Live line" description={hasLine ? state : "This device has none."}>
      <Button
        outlined
        disabled={!hasLine}
        onPress={() => void SyncManager.getConnection(locationId).then((line) => line?.forceReconnect())}
      >
        Reconnect
      </Button>
    </SplitRow>
  );
};

/**
 * Gives one pair for each table with waiting changes; a table without any has no row and so
 * doesn't appear. The fullest comes first and equal counts go by name, so Task 5, List 2 and
 * Device 2 come as Task, Device, List, and rows don't swap places between two counts.
 */
const countUnsent = async (): Promise<readonly (readonly [table: string, count: string])[]> => {
  const rows = await dbManager.runReadQuery(
    "SELECT tableName, count(*) AS count FROM DirtyEvent GROUP BY tableName ORDER BY count DESC, tableName",
  );
  return rows.map(({ tableName, count }) => [String(tableName), String(count)]);
};

const UnsentTables = () => {
  const query = useRead(countUnsent);
  // Calls the retry of the latest drawing. The effect below can therefore do without dependencies
  // and follow the tables once, instead of starting over at each drawing.
  const countAgain = useEffectEvent(query.retry);
  // What followTables returns becomes the effect's cleanup.
  useEffect(() => followTables(tablesGoingUp, () => countAgain()), []);
  // With nothing waiting, a single row "None" takes the place of the list.
  return (
    <QueryState
      query={query}
      data={query.data}
      failed="They could not be counted."
      empty={<InfoRow name="None" value="" />}
      inline
    >
      {(tables) => tables.map(([table, count]) => <InfoRow key={table} name={table} value={count} />)}
    </QueryState>
  );
};

export default SyncTools;
