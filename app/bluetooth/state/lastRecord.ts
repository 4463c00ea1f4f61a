import { createReducer } from "../../core/store/createReducer";
import { clock } from "../../platform/clock";
import { ARRIVAL, type JCurveType, type ProbeMeasurementType, TIME_TO_COME_BACK } from "../probes/constants";
import { getDeviceConfigForName } from "../probes/models";
import { getMeasurementType } from "../probes/Probe";
import { bleFound } from "./ble";
import {
  chooseProbe,
  followToFood,
  pushInteractionValueToHistory,
  type RecordedTemperature,
  removeCurrentProbe,
  setLastRecordedTemperature,
  setRequiredJCurveType,
  settleInFirstFood,
  stopProbeManager,
  storeCurrentProbe,
  updateCurrentItem,
  updateSetUpPending,
} from "./probeActions";

// A cook records 38 °F for the melon, and the list goes on to the salad. But the thermometer is still in the melon, which must
// not be recorded as the salad. So this remembers the last record, and follows the tip out of the melon and into the salad.

/** Milliseconds without a reading after which the thermometer is no longer taken to be in the melon. */
const TIME_TO_FORGET = 10 * 60_000;

/**
 * Milliseconds. A chicken of 150 °F isn't done, and takes a press. Once the tip has been out of it for so long, the next food
 * is recorded by itself again: people may have cooked the chicken on.
 */
const TIME_TO_COOK_ON = 60_000;

/** Where the tip of the probe is, as far as the changes of its temperature tell. */
interface Tip {
  /**
   * "IN_LAST_FOOD" is the melon, and whatever the tip was in, or just coming into, when another item came. "IN_FOOD" is the
   * salad. "CREEPING" is a salad that is stirred or that the tip is leaving: only people can record it then.
   */
  readonly place: "ON_ITS_WAY" | "IN_FOOD" | "CREEPING" | "IN_LAST_FOOD";
  /**
   * The fastest movement of the last 10 seconds, in °F within 3 seconds, and how long ago it was. Once 17 have become 4,
   * the tip is in food.
   */
  readonly fastest: number;
  readonly secondsSinceFastest: number;
  /** The slowest movement since then. */
  readonly slowest: number;
}

interface LastRecordState {
  /** The melon's 38 °F until the tip comes into other food. Before that, nothing is recorded without a tap. */
  readonly lastRecorded: RecordedTemperature | null;
  /** Out of the melon the tip gets warmer. It has to get colder again ("NEGATIVE") before the salad is recorded. */
  readonly requiredJCurveType: JCurveType | null;
  /** When the record or the latest reading came. */
  readonly seenAt: number;
  readonly tip: Tip;
  /** The id of the item that is measured. */
  readonly itemId: string | undefined;
  /** Set once the tip has settled in the chicken: when it was last in food. Until this is null again, the item takes a press. */
  readonly lastInFoodAt: number | null;
  /**
   * The ids of the thermometer and the oil tester with which people measured last. Another thermometer that was found in the
   * meantime takes that place only once somebody has chosen it or recorded with it.
   */
  readonly lastProbes: { readonly [Type in ProbeMeasurementType]?: string | undefined };
  /** The id of the probe that was connected last, and may still be kept from other devices. */
  readonly heldProbe: string | null;
  /** Whether searches have found any probe of a kind. */
  readonly foundProbes: { readonly [Type in ProbeMeasurementType]?: true };
}

const unmoved: Tip = {
  place: "ON_ITS_WAY",
  fastest: 0,
  secondsSinceFastest: 0,
  slowest: Number.POSITIVE_INFINITY,
};
/** Without the movement into the melon, which says nothing about the way out. */
const inLastFood: Tip = { ...unmoved, place: "IN_LAST_FOOD" };
/** Without readings the tip may have come to rest in anything, also in the salad. */
const unseen: Tip = { ...inLastFood, slowest: 0 };
const noRecord = { lastRecorded: null, requiredJCurveType: null, seenAt: 0, tip: unmoved };
const initialState: LastRecordState = {
  ...noRecord,
  itemId: undefined,
  lastInFoodAt: null,
  lastProbes: {},
  heldProbe: null,
  foundProbes: {},
};

/** A thermometer that comes back may still be in the melon, unless it was seen to leave. */
const forgetIfLeft = (state: LastRecordState): LastRecordState =>
  state.requiredJCurveType === null ? state : { ...state, lastRecorded: null, requiredJCurveType: null };

/** If the tip is in food already when the next item comes, that food is recorded for it only with a press. */
function beginItem(state: LastRecordState): LastRecordState {
  const { tip, lastRecorded } = state;
  // The tip has left the melon, and is in no other food yet.
  if (tip.place === "ON_ITS_WAY" && lastRecorded) return state;
  return { ...forgetIfLeft(state), tip: tip === unseen ? unseen : inLastFood };
}

function follow(
  { tip, lastRecorded }: LastRecordState,
  { payload: { movement, seconds } }: ReturnType<typeof followToFood>,
): Tip {
  const begun: Tip = { ...unmoved, fastest: movement };
  // Less will do after a record, since the temperature also has to move back before the next one.
  const leaving = tip.place === "IN_LAST_FOOD" && lastRecorded ? ARRIVAL.MOVING : ARRIVAL.LEAVING;
  if (movement >= leaving && movement >= tip.slowest * ARRIVAL.QUICKENED) return begun;
  const slowest = Math.min(tip.slowest, movement);
  if (tip.place === "IN_LAST_FOOD") return { ...tip, slowest };
  const secondsSinceFastest = tip.secondsSinceFastest + seconds;
  if (movement >= tip.fastest || secondsSinceFastest > ARRIVAL.SECONDS_TO_SLOW) {
    if (tip.place === "ON_ITS_WAY" || movement >= ARRIVAL.CREEPING) return begun;
    return { ...begun, place: movement < ARRIVAL.MOVING ? tip.place : "CREEPING" };
  }
  const hasArrived = tip.fastest >= ARRIVAL.MOVING && movement <= tip.fastest * ARRIVAL.SLOWED;
  return { ...tip, place: hasArrived ? "IN_FOOD" : tip.place, secondsSinceFastest, slowest };
}

function followFirstFood(
  { lastInFoodAt }: LastRecordState,
  { place }: Tip,
  { payload: { isAsWarmAsKitchen } }: ReturnType<typeof followToFood>,
): number | null {
  if (lastInFoodAt === null) return null;
  const now = clock.now();
  // A thermometer that was lost meanwhile may still be in the food.
  if (place !== "ON_ITS_WAY" && !isAsWarmAsKitchen) return now;
  return now - lastInFoodAt < TIME_TO_COOK_ON ? lastInFoodAt : null;
}

const keepProbe = (
  state: LastRecordState,
  { payload: probe }: ReturnType<typeof storeCurrentProbe>,
): LastRecordState => ({
  ...state,
  lastProbes: { ...state.lastProbes, [getMeasurementType(probe)]: probe.deviceUuid },
});

export const lastRecordReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(setLastRecordedTemperature, (state, { payload: lastRecorded }) => ({
      ...state,
      ...noRecord,
      lastRecorded,
      seenAt: clock.now(),
      ...(lastRecorded && {
        tip: inLastFood,
        lastProbes: { ...state.lastProbes, TEMPERATURE: lastRecorded.deviceUuid },
      }),
    }))
    .addCase(setRequiredJCurveType, (state, { payload: requiredJCurveType }) => ({
      ...state,
      requiredJCurveType,
    }))
    .addCase(followToFood, (state, action) => {
      const tip = follow(state, action);
      return { ...state, tip, lastInFoodAt: followFirstFood(state, tip, action) };
    })
    .addCase(settleInFirstFood, (state) => ({ ...state, lastInFoodAt: clock.now() }))
    .addCase(updateCurrentItem, (state, { payload: item }) =>
      item?.id === state.itemId ? state : { ...beginItem(state), itemId: item?.id, lastInFoodAt: null },
    )
    .addCase(pushInteractionValueToHistory, (state) => {
      const seenAt = clock.now();
      const absence = seenAt - state.seenAt;
      if (absence >= TIME_TO_FORGET) return { ...state, ...noRecord, seenAt };
      return { ...state, ...(absence >= TIME_TO_COME_BACK && { tip: unseen }), seenAt };
    })
    .addCase(chooseProbe, keepProbe)
    .addCase(storeCurrentProbe, (state, action) =>
      state.lastProbes.TEMPERATURE && getMeasurementType(action.payload) === "TEMPERATURE"
        ? state
        : keepProbe(state, action),
    )
    // What was seen of one probe doesn't count for another.
    .addCase(updateSetUpPending, (state, { payload: heldProbe }) =>
      heldProbe === null || heldProbe === state.heldProbe
        ? state
        : { ...state, tip: state.heldProbe === null ? unmoved : unseen, heldProbe },
    )
    .addCase(bleFound, (state, { payload: { name } }) => {
      const device = getDeviceConfigForName(name);
      const type = getMeasurementType({ device });
      if (!device || state.foundProbes[type]) return state;
      return { ...state, foundProbes: { ...state.foundProbes, [type]: true } };
    })
    .addCase(removeCurrentProbe, forgetIfLeft)
    .addCase(stopProbeManager, (state) => ({ ...forgetIfLeft(state), tip: unseen, lastInFoodAt: null })),
);

declare module "../../core/store/state" {
  interface State {
    readonly lastRecord: LastRecordState;
  }
}
