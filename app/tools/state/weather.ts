/*
 * Holds the state of the weather in the store, with the actions that change it and the selectors
 * that read it. A request begins with `getWeatherStart` and ends with a success or an error, both
 * of which note the time.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { type DateTime, now } from "../../core/time";
import type { WeatherErrorType } from "../weather/errors";
import type { WeatherReading } from "../weather/types";

/**
 * A wish for fresh weather. The reducer has no case for it; the `followWeather` task waits for it
 * and dispatches the other three.
 */
export const getWeather = createAction("GET_WEATHER");
export const getWeatherStart = createAction("GET_WEATHER_START");
export const getWeatherSuccess = createAction<WeatherReading>("GET_WEATHER_SUCCESS");
export const getWeatherError = createAction<WeatherErrorType>("GET_WEATHER_ERROR");

interface WeatherState {
  readonly loading: boolean;
  readonly error: WeatherErrorType | null;
  readonly latestReading: WeatherReading | null;
  /** Time of the last reading or error. */
  readonly latestReadingTime: DateTime | null;
}

/**
 * Loading from the outset, so nothing looks finished before the first request has ended.
 */
const initialState: WeatherState = {
  loading: true,
  error: null,
  latestReading: null,
  latestReadingTime: null,
};

/**
 * A start also drops the old reading and its time. Errors set the time too: without it `isDue`
 * would be true at each check, and a failed request would be repeated every 20 seconds.
 */
export const weatherReducer = createReducer<WeatherState>(initialState, (builder) =>
  builder
    .addCase(getWeatherStart, () => initialState)
    .addCase(getWeatherSuccess, (state, { payload }) => ({
      ...state,
      loading: false,
      error: null,
      latestReading: payload,
      latestReadingTime: now(),
    }))
    .addCase(getWeatherError, (state, { payload }) => ({
      ...state,
      loading: false,
      error: payload,
      latestReadingTime: now(),
    })),
);

/**
 * Adds the slice to the type only. The reducer has to be registered under the same key, `weather`,
 * for the selectors to find it.
 */
declare module "../../core/store/state" {
  interface State {
    readonly weather: WeatherState;
  }
}

export const selectWeather = (state: State): WeatherState => state.weather;
export const selectLatestReadingTime = (state: State): DateTime | null => state.weather.latestReadingTime;
