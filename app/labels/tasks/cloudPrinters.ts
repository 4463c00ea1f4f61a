/*
 * Answers requests for other devices' printers by querying the server and putting the result into
 * the store. A channel collects the `fetchCloudPrinters` actions, and an endless loop takes them
 * one at a time, so two loads never overlap. Each round lasts at least `LEAST_PAUSE`, whatever the
 * load does. The list in the store changes only when an answer holds a list.
 */
import { buffers } from "redux-saga";
import { graphql } from "relay-runtime";
import { actionChannel, all, call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { logLabels } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { onlineEnvironment } from "../../graphql/client/environments";
import { fetchQueryData } from "../../graphql/client/fetchQueryData";
import type { CloudPrinter } from "../../peripherals/printers/CloudPrinter";
import { selectConfiguredPrinters } from "../../peripherals/state/configuredPrinters";
import { fetchCloudPrinters, setCloudPrinters } from "../../peripherals/state/printers";
import { isFeatureEnabled } from "../../state/featureToggles";
import { waitForConnection } from "../../sync/tasks/waitForConnection";
import type { cloudPrintersQuery } from "./__generated__/cloudPrintersQuery.graphql";

const QUERY = graphql`
  query cloudPrintersQuery($mode: ModeInput!, $filter: PrintersFilter) {
    printers(mode: $mode, filter: $filter) {
      id
      isActive
      createTimestamp
      updateTimestamp
      name
      serial
      manufacturer
      model
      firmware
      labelHorizontalOffset
      labelVerticalOffset
      labelOrientation
      labelSize
      ipAddress
      darkness
      speed
      connectionType
      lastKnownStatus
      lastStatusCheckTimestamp
      device {
        id
        name
      }
    }
  }
`;

/** The least milliseconds between two requests for other devices' printers. */
const LEAST_PAUSE = 30_000;
/**
 * In seconds, unlike the pause above, because it is subtracted from `nowInSeconds()`.
 */
const WEEK = 7 * 24 * 3600;

/**
 * True while cloud printing is allowed, although the toggle's name says "disable": setting the
 * toggle makes this false.
 */
const selectIsCloudPrintingOn = isFeatureEnabled(
  "MOBILE_DISABLE_CLOUD_PRINTING",
  "MOBILE_DISABLE_CLOUD_PRINTING_OVERRIDE",
);

/** Loads the printers of other devices. After a failure the known ones stay. */
function* loadCloudEnabledPrinters(): SagaGenerator<void> {
  // Checked before the wait, so a request that is already waiting for a connection isn't stopped
  // by a later change of the toggle.
  if (!(yield* select(selectIsCloudPrintingOn))) return;
  yield* waitForConnection();
  // Read after the wait, which can be long, so that printers configured in the meantime are left
  // out too. Those without a serial number add nothing to the filter.
  const own = yield* select(selectConfiguredPrinters);
  const { err, res } = yield* effectResult(() =>
    call(() =>
      fetchQueryData<cloudPrintersQuery>(onlineEnvironment, QUERY, {
        mode: getCurrentModeInput(),
        filter: {
          lastStatusCheckAfter: nowInSeconds() - WEEK,
          excludeSerialNumbers: own.flatMap(({ serial }) => serial ?? []),
        },
      }),
    ),
  );
  if (err) logLabels.error("CLOUD_PRINTERS_NOT_READ", err);
  // Single entries can be null and are dropped. After a failure or without an answer, this is
  // undefined.
  const printers = res?.printers?.filter((printer) => printer != null);
  // An empty list counts as an answer and clears the known printers; undefined leaves them.
  if (printers) yield* put(setCloudPrinters(printers as readonly CloudPrinter[]));
}

/** Keeps the list of other devices' printers that can print for this one. */
export function* cloudPrinters(): SagaGenerator<never> {
  // Holds one action at most while a load or pause is running. Ten requests in that time lead to
  // one more load, and the last of them isn't lost.
  const requests = yield* actionChannel(fetchCloudPrinters, buffers.sliding(1));
  for (;;) {
    yield* take(requests);
    // Waits for both, which run side by side. A load of 2 seconds ends the round after 30, one of
    // 40 seconds after 40.
    yield* all([call(loadCloudEnabledPrinters), call(pause, LEAST_PAUSE)]);
  }
}
