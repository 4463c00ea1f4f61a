import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { type DateTime, now } from "../../core/time";

interface WeatherReading {
  readonly currentConditions?: unknown;
  readonly forecast?: unknown;
  readonly source?: unknown;
  readonly lastUpdated?: unknown;
}

export const getWeather = createAction("GET_WEATHER");
export const getWeatherStart = createAction("GET_WEATHER_START");
export const getWeatherSuccess = createAction<WeatherReading>("GET_WEATHER_SUCCESS");
export const getWeatherError = createAction<unknown>("GET_WEATHER_ERROR");
export const initWeatherError = createAction<unknown>("INIT_WEATHER_ERROR");
export const pushWeatherError = createAction<unknown>("PUSH_WEATHER_ERROR");

interface WeatherState {
  readonly loading: boolean;
  /** Each once. */
  readonly errors: readonly unknown[];
  /** Empty until the first reading. */
  readonly latestReading: WeatherReading;
  /** When the last reading or error came. */
  readonly latestReadingTime: DateTime | null;
}

const initialState: WeatherState = {
  loading: true,
  errors: [],
  latestReading: {},
  latestReadingTime: null,
};

const addError = (errors: readonly unknown[], error: unknown): readonly unknown[] => [
  ...new Set([...errors, error]),
];

export const weatherReducer = createReducer<WeatherState>(initialState, (builder) =>
  builder
    .addCase(getWeatherStart, () => initialState)
    .addCase(getWeatherSuccess, (state, { payload }) => ({
      ...state,
      loading: false,
      latestReading: payload,
      latestReadingTime: now(),
    }))
    .addCase(getWeatherError, (state, { payload }) => ({
      ...state,
      loading: false,
      errors: addError(state.errors, payload),
      latestReadingTime: now(),
    }))
    .addCase(pushWeatherError, (state, { payload }) => ({
      ...state,
      errors: addError(state.errors, payload),
    })),
);

declare module "../../core/store/state" {
  interface State {
    readonly weather: WeatherState;
  }
}

export const selectLatestReadingTime = (state: State): DateTime | null => state.weather.latestReadingTime;
