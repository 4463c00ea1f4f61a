/*
 * Remembers which template was chosen for the next sensor, one at a time: a new choice replaces
 * the last, and clearing goes back to null.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The kind of unit for the next sensor. */
interface ChosenTemplate {
  readonly id: string;
  readonly name: string;
}

export const setSensorTemplate = createAction("SET_SENSOR_TEMPLATE", (template: ChosenTemplate) => ({
  payload: { template },
}));
export const clearSensorTemplate = createAction("CLEAR_SENSOR_TEMPLATE");

export const sensorTemplateReducer = createReducer<ChosenTemplate | null>(null, (builder) =>
  builder
    .addCase(setSensorTemplate, (_, { payload }) => payload.template)
    .addCase(clearSensorTemplate, () => null),
);

declare module "../../core/store/state" {
  interface State {
    /** Missing unless the sensors are on the screen. */
    readonly sensorTemplate?: ChosenTemplate | null;
  }
}

/**
 * A state without this part and a cleared choice both give null, so callers have a single case to
 * test.
 */
export const selectSensorTemplate = (state: State): ChosenTemplate | null => state.sensorTemplate ?? null;
