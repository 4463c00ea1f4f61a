import { createReducer } from "../../core/store/createReducer";
import { clock } from "../../platform/clock";
import { ARRIVAL, type JCurveType } from "../probes/constants";
import {
  followToNextFood,
  pushInteractionValueToHistory,
  type RecordedTemperature,
  removeCurrentProbe,
  setLastRecordedTemperature,
  setRequiredJCurveType,
  stopProbeManager,
} from "./probeActions";

// What was recorded last, since the probe may still be in that food when the next one is to be measured.

/** Milliseconds without a reading after which nobody takes the probe to be still where it was. */
const TIME_TO_FORGET = 10 * 60_000;

interface LastRecordState {
  /** Until it is null, the temperature has to change before the next record. */
  readonly lastRecorded: RecordedTemperature | null;
  /** The temperature has changed since the record, and has to move back in this direction. */
  readonly requiredJCurveType: JCurveType | null;
  /** When the record or the latest reading after it came. */
  readonly seenAt: number;
  /** The temperature has come to rest in other food, though it need not have moved back. */
  readonly isInNextFood: boolean;
  /** Seconds since the temperature last moved fast, or was at rest after that. */
  readonly secondsAdrift: number;
}

const noRecord: LastRecordState = {
  lastRecorded: null,
  requiredJCurveType: null,
  seenAt: 0,
  isInNextFood: false,
  secondsAdrift: Number.POSITIVE_INFINITY,
};

/** A probe that comes back may still be in the food that was recorded, unless it was seen to leave. */
const leave = (state: LastRecordState): LastRecordState =>
  state.requiredJCurveType === null ? state : noRecord;

function follow(
  state: LastRecordState,
  { payload: { movement, seconds } }: ReturnType<typeof followToNextFood>,
): LastRecordState {
  if (movement >= ARRIVAL.MOVING) return { ...state, isInNextFood: false, secondsAdrift: 0 };
  const secondsAdrift = state.secondsAdrift + seconds;
  if (secondsAdrift > ARRIVAL.SECONDS_TO_REST) return { ...state, isInNextFood: false, secondsAdrift };
  if (movement > ARRIVAL.AT_REST) return { ...state, secondsAdrift };
  return { ...state, isInNextFood: true, secondsAdrift: 0 };
}

export const lastRecordReducer = createReducer(noRecord, (builder) =>
  builder
    .addCase(setLastRecordedTemperature, (_, { payload: lastRecorded }) => ({
      ...noRecord,
      lastRecorded,
      seenAt: clock.now(),
    }))
    .addCase(setRequiredJCurveType, (state, { payload: requiredJCurveType }) => ({
      ...state,
      requiredJCurveType,
    }))
    .addCase(followToNextFood, follow)
    .addCase(pushInteractionValueToHistory, (state) => {
      if (!state.lastRecorded) return state;
      const seenAt = clock.now();
      return seenAt - state.seenAt < TIME_TO_FORGET ? { ...state, seenAt } : noRecord;
    })
    .addCase(removeCurrentProbe, leave)
    .addCase(stopProbeManager, leave),
);

declare module "../../core/store/state" {
  interface State {
    readonly lastRecord: LastRecordState;
  }
}
