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
  stopProbeManager,
  storeCurrentProbe,
  updateSetUpPending,
} from "./probeActions";

// The last probe and what it has recorded, since it may still be in that food when the next one is to be measured, and
// whether it has come into food since.

/** Milliseconds without a reading after which nobody takes the probe to be still where it was. */
const TIME_TO_FORGET = 10 * 60_000;

interface LastRecordState {
  /** Until it is null, nothing more is recorded without a tap. */
  readonly lastRecorded: RecordedTemperature | null;
  /** The temperature has changed since the record, and has to move back in this direction. */
  readonly requiredJCurveType: JCurveType | null;
  /** When the record or the latest reading came. */
  readonly seenAt: number;
  /** Since the record, or since the probe came, the temperature has changed as it does on the way into food. */
  readonly isInFood: boolean;
  /** The fastest movement of the last seconds, and how long ago it was. */
  readonly fastest: number;
  readonly secondsSinceFastest: number;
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

const unmoved = { isInFood: false, fastest: 0, secondsSinceFastest: 0 };
const noRecord = { lastRecorded: null, requiredJCurveType: null, seenAt: 0, ...unmoved };
const initialState: LastRecordState = {
  ...noRecord,
  lastProbes: {},
  heldProbe: null,
  foundProbes: {},
};

/** A probe that comes back may still be in the food that was recorded, unless it was seen to leave. */
const leave = (state: LastRecordState): LastRecordState =>
  state.requiredJCurveType === null ? state : { ...state, lastRecorded: null, requiredJCurveType: null };

function follow(
  state: LastRecordState,
  { payload: { movement, seconds } }: ReturnType<typeof followToFood>,
): LastRecordState {
  const secondsSinceFastest = state.secondsSinceFastest + seconds;
  if (movement >= state.fastest || secondsSinceFastest > ARRIVAL.SECONDS_TO_SLOW) {
    const isInFood = state.isInFood && movement < ARRIVAL.MOVING;
    return { ...state, isInFood, fastest: movement, secondsSinceFastest: 0 };
  }
  const hasArrived = state.fastest >= ARRIVAL.MOVING && movement <= state.fastest * ARRIVAL.SLOWED;
  return { ...state, isInFood: state.isInFood || hasArrived, secondsSinceFastest };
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
      ...(lastRecorded && { lastProbes: { ...state.lastProbes, TEMPERATURE: lastRecorded.deviceUuid } }),
    }))
    .addCase(setRequiredJCurveType, (state, { payload: requiredJCurveType }) => ({
      ...state,
      requiredJCurveType,
    }))
    .addCase(followToFood, follow)
    .addCase(pushInteractionValueToHistory, (state) => {
      const seenAt = clock.now();
      const absence = seenAt - state.seenAt;
      if (absence >= TIME_TO_FORGET) return { ...state, ...noRecord, seenAt };
      return { ...state, ...(absence >= TIME_TO_COME_BACK && unmoved), seenAt };
    })
    .addCase(chooseProbe, keepProbe)
    .addCase(storeCurrentProbe, (state, action) =>
      state.lastProbes.TEMPERATURE && getMeasurementType(action.payload) === "TEMPERATURE"
        ? state
        : keepProbe(state, action),
    )
    // What was seen of one probe doesn't count for another.
    .addCase(updateSetUpPending, (state, { payload: heldProbe }) =>
      heldProbe === null || heldProbe === state.heldProbe ? state : { ...state, ...unmoved, heldProbe },
    )
    .addCase(bleFound, (state, { payload: { name } }) => {
      const device = getDeviceConfigForName(name);
      const type = getMeasurementType({ device });
      if (!device || state.foundProbes[type]) return state;
      return { ...state, foundProbes: { ...state.foundProbes, [type]: true } };
    })
    .addCase(removeCurrentProbe, leave)
    .addCase(stopProbeManager, leave),
);

declare module "../../core/store/state" {
  interface State {
    readonly lastRecord: LastRecordState;
  }
}
