import { call, put, race, type SagaGenerator, select, spawn, take, takeLeading } from "typed-redux-saga";
import { playSound } from "../../bluetooth/probes/playSound";
import type { ProbeValue } from "../../bluetooth/probes/Probe";
import {
  cancelAudit,
  clearMultipointChecks,
  completeAudit,
  launchAudit,
  recordProbeTemperature,
  setLastRecordedTemperature,
  setTemperatureRecordInProgress,
} from "../../bluetooth/state/probeActions";
import {
  currentItemSelector,
  getProbeValueForInteraction,
  selectCurrentProbe,
} from "../../bluetooth/state/probeSelectors";
import { getScreenPortal } from "../../components/portal/PromisePortal";
import { logLists } from "../../core/logging";
import { roundToTenths } from "../../core/numbers/decimals";
import { dispatchAction } from "../../core/store/bridge";
import type { StoreModule } from "../../core/store/dynamicStore";
import { nowInSeconds } from "../../core/time";
import { isAuditing, isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import {
  PROBE_UPDATE_MEASUREMENT_ITEM_RESULT,
  PROBE_UPDATE_MEASUREMENT_ITEM_RESULT_FAIL_DETECTED,
} from "../../listEngine/logEvents";
import { isTemperatureUnit, temperatureConverter, UNIT_TYPES } from "../../listEngine/measurement";
import { hex2Str } from "../../peripherals/hexText";
import { selectRouteLocation } from "../../router";
import { resetTimer, selectAuthedPersonId, userLogoutDone } from "../../state/auth/personAuth";
import type { NumberPadItem } from "../components/numberPad/numberPadItem";
import { getListInstanceIdFromPath } from "../navigation/paths";
import { ConditionalDisplayModalContainer } from "../saving/ConditionalDisplayModalContainer";
import { saveItemChange } from "../saving/saveItemChange";
import { putAside } from "../saving/unsavedAnswers";
import { refreshListInstancesDisplay, selectItemUuid, updateRecordedItemId } from "../state/lists";
import { navigateAfterProbeRecord } from "./navigateAfterProbeRecord";

/**
 * The value as the item stores it. Undefined when it doesn't fit the unit: temperatures come as text, oil quality as a
 * number.
 */
function readValue(
  reading: ProbeValue | null | undefined,
  unit: string | null | undefined,
): number | undefined {
  const fits = unit === UNIT_TYPES.TPM ? typeof reading === "number" : typeof reading === "string";
  if (reading == null || !fits || !(isTemperatureUnit(unit) || unit === UNIT_TYPES.TPM)) return undefined;
  const value = typeof reading === "number" ? reading : temperatureConverter(reading, unit);
  return Number.isFinite(value) ? roundToTenths(value) : undefined;
}

/** Asks for a reason before another person's answer is changed. */
function* handleProbeTemperatureAudit(
  { person }: Pick<NumberPadItem, "person">,
  personId: string | undefined,
): SagaGenerator<{ readonly cancelled: boolean; readonly comment?: string; readonly hasLeft?: boolean }> {
  if (!isAuditing({ id: person?.id }, personId)) return { cancelled: false };
  yield* put(launchAudit());
  const { completed, signedOut } = yield* race({
    completed: take(completeAudit),
    cancelled: take(cancelAudit),
    signedOut: take(userLogoutDone),
  });
  if (completed) return { cancelled: false, comment: completed.payload.comment };
  return { cancelled: true, hasLeft: signedOut !== undefined };
}

function* describeProbe() {
  const { deviceUuid = "", device } = yield* select(selectCurrentProbe);
  const serial = hex2Str(String((yield* select(getProbeValueForInteraction, "SERIAL")) ?? ""));
  // Some probes don't tell their serial number. Their device id keeps them apart.
  return { type: "TEMPERATURE_PROBE", serial: serial || deviceUuid, name: device?.info.name } as const;
}

function* beep(): SagaGenerator<void> {
  try {
    yield* call(playSound);
  } catch {
    // The failure is logged already, and the value is saved without a sound.
  }
}

type Record = ReturnType<typeof recordProbeTemperature>["payload"];

/**
 * Records one value. Gives the item's id when the item keeps its earlier answer, because somebody has refused or saving
 * has failed.
 */
function* record({
  temperature,
  navigationType,
  isAutoRecord,
  isFivePointProbe,
}: Record): SagaGenerator<string | undefined> {
  const item = (yield* select(currentItemSelector)) as NumberPadItem | null | undefined;
  const unit = item?.itemTemplate?.unit;
  const resultDouble = readValue(temperature, unit);
  // The store is already at the next item, but the view still shows this one.
  if (!item || resultDouble === undefined || (yield* select(selectItemUuid)) !== item.id) return undefined;
  const { pathname } = yield* select(selectRouteLocation);
  const listInstanceId = getListInstanceIdFromPath(pathname);
  if (isBlockingConditionalDisplayTrigger(item)) {
    if (!isAutoRecord && listInstanceId)
      yield* call(() =>
        getScreenPortal().showPortalAsync(ConditionalDisplayModalContainer, { listInstanceId }),
      );
    return item.id;
  }
  // Read before the question: the probe may switch itself off while people type a reason, and the value is of this moment,
  // also if they are away for an hour.
  const { deviceUuid } = yield* select(selectCurrentProbe);
  const peripheral = yield* describeProbe();
  const measured = { resultDouble, peripheral, completionTimestamp: nowInSeconds() };
  const personId = yield* select(selectAuthedPersonId);
  const { cancelled, comment: auditComment, hasLeft } = yield* handleProbeTemperatureAudit(item, personId);
  // Nobody has refused: the value is kept for its person. The next one isn't asked about it.
  if (hasLeft) {
    putAside(item.id, { ...measured, personId });
    yield* put(cancelAudit());
  }
  if (cancelled || !personId || (yield* select(selectAuthedPersonId)) !== personId) return item.id;

  // Only a changed temperature clears this value, so after oil it would stay. It comes before the save, during which people
  // may leave for another food.
  const isTemperature = isTemperatureUnit(unit);
  if (isTemperature) yield* put(setLastRecordedTemperature({ deviceUuid, temperature: String(temperature) }));
  const end = logLists(PROBE_UPDATE_MEASUREMENT_ITEM_RESULT, { itemResultId: item.id, isAutoRecord });
  const { isSaved, saved } = yield* call(() =>
    saveItemChange({
      itemResult: item,
      changes: { ...measured, ...(auditComment !== undefined && { auditComment }) },
      dispatch: (action) => (void dispatchAction(action), action),
    }),
  );
  if (!isSaved) {
    end(PROBE_UPDATE_MEASUREMENT_ITEM_RESULT_FAIL_DETECTED);
    if (isTemperature) yield* put(setLastRecordedTemperature(null));
    return item.id;
  }
  // Counts as activity, since people who measure may not touch the screen for a long time.
  yield* put(resetTimer());
  if (saved[0]?.listInstance?.completionTimestamp) yield* put(refreshListInstancesDisplay());
  if (isFivePointProbe) yield* put(clearMultipointChecks());
  yield* put(updateRecordedItemId(item.id));
  yield* spawn(beep);
  // The value may have called for a corrective action.
  const recorded = { ...item, correctiveActions: saved[0]?.correctiveActions ?? null };
  yield* call(() => navigateAfterProbeRecord(recorded, resultDouble, navigationType));
  return undefined;
}

/** Records one value at a time. Those that come meanwhile are dropped, or they would answer the next item. */
function* probeTemperatureRecorder(): SagaGenerator<void> {
  /**
   * The item whose change was refused. Temperatures come every half second, and the next one must not ask again. An oil
   * value does, since somebody has measured anew.
   */
  let refused: string | undefined;
  yield* takeLeading(recordProbeTemperature, function* ({ payload }) {
    const isNextReading = payload.isAutoRecord && typeof payload.temperature === "string";
    if (isNextReading && refused && refused === (yield* select(selectItemUuid))) return;
    yield* put(setTemperatureRecordInProgress(true));
    try {
      refused = yield* record(payload);
    } catch (error) {
      logLists.error(PROBE_UPDATE_MEASUREMENT_ITEM_RESULT_FAIL_DETECTED, error);
    } finally {
      yield* put(setTemperatureRecordInProgress(false));
    }
  });
}

/** Loaded by checklists, together with the probe manager. */
export const probeRecorderModule: StoreModule = {
  id: "probe-recorder-module",
  tasks: { probeTemperatureRecorder },
};
