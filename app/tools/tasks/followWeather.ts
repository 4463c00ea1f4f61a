/*
 * Reads the weather once at the start, then again when somebody dispatches `getWeather` or when a
 * regular check finds it due. A reading looks up the place, asks the service for its country and
 * adds the keywords. Its outcome always reaches the store as one success or error action, so
 * callers learn of it through the state only.
 */
import { call, put, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { defaultTimeout } from "../../core/constants";
import { now } from "../../core/time";
import { device } from "../../platform/device";
import {
  getWeather,
  getWeatherError,
  getWeatherStart,
  getWeatherSuccess,
  selectLatestReadingTime,
} from "../state/weather";
import { getLocation } from "../weather/getLocation";
import { applyConditionKeywords } from "../weather/keywords";
import { getNoaaWeather } from "../weather/noaa";
import { getOpenWeather } from "../weather/openWeather";

/** Milliseconds. */
const TIME_BETWEEN_CHECKS = 20_000;
/** Minute of the hour after which the weather is read again, so that this happens once an hour. */
const LAST_QUARTER = 45;
/**
 * Longer than what is left of the hour after minute 45, so one automatic reading is made in it:
 * after one at 10:46, the check at 10:59 finds it 13 minutes old.
 */
const STALE_AFTER_MINUTES = 20;

/**
 * Turns each failure into an action instead of rejecting. The place and the weather are tried
 * separately, because they have different messages.
 */
async function readWeather(): Promise<ReturnType<typeof getWeatherSuccess | typeof getWeatherError>> {
  let place;
  try {
    place = await getLocation();
  } catch {
    return getWeatherError("LOCATION_UNAVAILABLE");
  }
  if (!place) return getWeatherError("INSUFFICIENT_LOCATION_INFO");
  const { latitude, longitude, countryCode, timeZone } = place;
  try {
    const reading =
      countryCode === "US"
        ? await getNoaaWeather(latitude, longitude)
        : await getOpenWeather(latitude, longitude, timeZone);
    return getWeatherSuccess(applyConditionKeywords(reading));
  } catch {
    return getWeatherError("FAILED_WEATHER_REQUEST");
  }
}

function* handleGetWeather(): SagaGenerator<void> {
  yield* put(getWeatherStart());
  // There is no outcome if the time runs out first, which then counts as a failed request.
  const outcome = yield* within(defaultTimeout, () => call(readWeather));
  yield* put(outcome ?? getWeatherError("FAILED_WEATHER_REQUEST"));
}

function* isDue(): SagaGenerator<boolean> {
  const readingTime = yield* select(selectLatestReadingTime);
  if (!readingTime) return true;
  const time = now();
  return time.minute() > LAST_QUARTER && readingTime.add(STALE_AFTER_MINUTES, "minute").isBefore(time);
}

/**
 * Keeps the weather in the store up to date. Android is left out: its tablets can't find the coordinates of an address.
 */
export function* followWeather(): SagaGenerator<void> {
  // The task ends here, so a later `getWeather` has no effect on Android.
  if (device.info.platform === "android") {
    yield* put(getWeatherError("ANDROID_NOT_SUPPORTED"));
    return;
  }
  yield* call(handleGetWeather);
  for (;;) {
    // Whichever comes first cancels the other. A `getWeather` that arrives while a request is
    // running is dropped, since nothing takes it then.
    const { isAsked } = yield* race({ isAsked: take(getWeather), tick: call(pause, TIME_BETWEEN_CHECKS) });
    if (isAsked || (yield* isDue())) yield* call(handleGetWeather);
  }
}
