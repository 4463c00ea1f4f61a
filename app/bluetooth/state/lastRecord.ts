import { createReducer } from "../../core/store/createReducer";
import { clock } from "../../platform/clock";
import {
  ARRIVAL,
  type JCurveType,
  PROBE_MEASUREMENT_TYPE,
  type ProbeMeasurementType,
  TIME_TO_COME_BACK,
} from "../probes/constants";
import { getMeasurementType } from "../probes/Probe";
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
  /** The ids of the probes that were connected last. */
  readonly lastProbes: { readonly [Type in ProbeMeasurementType]?: string };
}

const unmoved = { isInFood: false, fastest: 0, secondsSinceFastest: 0 };
const noRecord = { lastRecorded: null, requiredJCurveType: null, seenAt: 0, ...unmoved };
const initialState: LastRecordState = { ...noRecord, lastProbes: {} };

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

/** What was seen of one thermometer doesn't count for another. */
function changeProbe(
  state: LastRecordState,
  { payload: probe }: ReturnType<typeof storeCurrentProbe>,
): LastRecordState {
  const type = getMeasurementType(probe);
  if (state.lastProbes[type] === probe.deviceUuid) return state;
  const lastProbes = { ...state.lastProbes, [type]: probe.deviceUuid };
  return { ...state, ...(type === PROBE_MEASUREMENT_TYPE.TEMPERATURE && unmoved), lastProbes };
}

export const lastRecordReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(setLastRecordedTemperature, (state, { payload: lastRecorded }) => ({
      ...state,
      ...noRecord,
      lastRecorded,
      seenAt: clock.now(),
    }))
    .addCase(setRequiredJCurveType, (state, { payload: requiredJCurveType }) => ({
      ...state,
      requiredJCurveType,
    }))
    .addCase(followToFood, follow)
    .addCase(pushInteractionValueToHistory, (state, { payload: { interactionType } }) => {
      if (interactionType !== "TEMPERATURE") return state;
      const seenAt = clock.now();
      const absence = seenAt - state.seenAt;
      if (absence >= TIME_TO_FORGET) return { ...state, ...noRecord, seenAt };
      return { ...state, ...(absence >= TIME_TO_COME_BACK && unmoved), seenAt };
    })
    .addCase(chooseProbe, changeProbe)
    .addCase(storeCurrentProbe, changeProbe)
    .addCase(removeCurrentProbe, leave)
    .addCase(stopProbeManager, leave),
);

declare module "../../core/store/state" {
  interface State {
    readonly lastRecord: LastRecordState;
  }
}
