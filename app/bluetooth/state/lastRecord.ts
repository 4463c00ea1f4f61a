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

// The last probe and what it has recorded, since it may still be in that food when the next one is to be measured, and
// whether it was seen to come into food since.

/** Milliseconds without a reading after which nobody takes the probe to be still where it was. */
const TIME_TO_FORGET = 10 * 60_000;

/** Milliseconds out of food after which the next one counts as the first again, since people may have cooked it on. */
const TIME_TO_COOK_ON = 60_000;

/** Where the tip of the probe is, as far as the changes of its temperature tell. */
interface Tip {
  /**
   * The last food is what the tip was in, or just coming into, when that was recorded or another item came. While the
   * temperature creeps in food, the tip may be leaving it: people can record then, but nothing is recorded by itself.
   */
  readonly place: "ON_ITS_WAY" | "IN_FOOD" | "CREEPING" | "IN_LAST_FOOD";
  /** The fastest movement of the last seconds, and how long ago it was. */
  readonly fastest: number;
  readonly secondsSinceFastest: number;
  /** The slowest movement since then. */
  readonly slowest: number;
}

interface LastRecordState {
  /** Until it is null, nothing more is recorded without a tap. */
  readonly lastRecorded: RecordedTemperature | null;
  /** The temperature has changed since the record, and has to move back in this direction. */
  readonly requiredJCurveType: JCurveType | null;
  /** When the record or the latest reading came. */
  readonly seenAt: number;
  readonly tip: Tip;
  /** The id of the item that is measured. */
  readonly itemId: string | undefined;
  /** When the tip was last in food, once it has settled in the item's first one. Until it is null, the item takes a press. */
  readonly lastInFoodAt: number | null;
  /**
   * The ids of the probes with which people measured last. A thermometer that was found in place of that one is none of them
   * until somebody has chosen it or recorded with it.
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
/** How the tip has moved until then belongs to its way into that food, and not to the way out. */
const inLastFood: Tip = { ...unmoved, place: "IN_LAST_FOOD" };
/** Without readings it may come to rest in anything. */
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

/** A probe that comes back may still be in the food that was recorded, unless it was seen to leave. */
const leave = (state: LastRecordState): LastRecordState =>
  state.requiredJCurveType === null ? state : { ...state, lastRecorded: null, requiredJCurveType: null };

/** What the tip is in already counts for the item that comes only with a press. */
function beginItem(state: LastRecordState): LastRecordState {
  const { tip, lastRecorded } = state;
  // It has left the recorded food, and is in no other yet.
  if (tip.place === "ON_ITS_WAY" && lastRecorded) return state;
  return { ...leave(state), tip: tip === unseen ? unseen : inLastFood };
}

function follow(
  { tip, lastRecorded }: LastRecordState,
  { payload: { movement, seconds } }: ReturnType<typeof followToFood>,
): Tip {
  const begun: Tip = { ...unmoved, fastest: movement };
  // After a record the temperature also has to move back, so that less will do.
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
  // Nobody has seen a probe that was lost meanwhile leave the food.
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
    .addCase(removeCurrentProbe, leave)
    .addCase(stopProbeManager, (state) => ({ ...leave(state), tip: unseen, lastInFoodAt: null })),
);

declare module "../../core/store/state" {
  interface State {
    readonly lastRecord: LastRecordState;
  }
}
